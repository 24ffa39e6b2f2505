// Adds the array methods of ES2023 to older browsers, since the type check allows them. Workers don't load this file.

type Test = (value: unknown, index: number, all: unknown[]) => unknown

const METHODS: ThisType<unknown[]> & object = {
  findLastIndex(test: Test) {
    let index = this.length - 1
    while (index >= 0 && !test(this[index], index, this)) index--
    return index
  },
  findLast(test: Test) {
    return this[this.findLastIndex(test)]
  },
  toReversed() {
    return [...this].reverse()
  },
  toSorted(compare?: (one: unknown, other: unknown) => number) {
    return [...this].sort(compare)
  },
  toSpliced(...change: [start: number, count?: number]) {
    const copy = [...this]
    copy.splice(...change)
    return copy
  },
  with(index: number, value: unknown) {
    return this.toSpliced(index, 1, value)
  },
}

for (const [name, value] of Object.entries(METHODS))
  if (!(name in Array.prototype))
    Object.defineProperty(Array.prototype, name, { value, writable: true, configurable: true })
