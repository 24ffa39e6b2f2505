// Adds what the type check allows and older browsers lack. Workers load it themselves where they need it.

type Test = (value: unknown, index: number, all: unknown[]) => unknown

const METHODS: ThisType<unknown[]> & object = {
  at(index: number) {
    return this[index < 0 ? this.length + index : index]
  },
  findLastIndex(test: Test) {
    let index = this.length - 1
    while (index >= 0 && !test(this[index], index, this)) index--
    // Without a match the index ends at -1, where an array holds nothing, so `findLast` gives
    // undefined.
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
    // Passed on as given: `splice(2)` removes all from index 2 on, but `splice(2, undefined)`
    // would remove nothing.
    copy.splice(...change)
    return copy
  },
  with(index: number, value: unknown) {
    return this.toSpliced(index, 1, value)
  },
}

// What the browser has itself is kept. The added ones aren't enumerable, so `for...in` over an
// array doesn't meet them.
for (const [name, value] of Object.entries(METHODS))
  if (!(name in Array.prototype))
    Object.defineProperty(Array.prototype, name, { value, writable: true, configurable: true })

Object.hasOwn ??= (object, name) => Object.prototype.hasOwnProperty.call(object, name)

globalThis.reportError ??= (problem) =>
  void setTimeout(() => {
    // Thrown from a timer, it counts as uncaught and doesn't interrupt the caller.
    throw problem
  })
