import { type VNodeChild, defineComponent } from 'vue'

interface Part {
  rows: readonly object[]
  from: number
  to: number
  draw?: (place: { row: never; index: number }) => VNodeChild
}

/** Some of a list's rows. They are drawn anew by themselves, so that one more page costs a long list nothing. */
export const ListPart = defineComponent(
  (part: Part) => () => {
    const drawn: VNodeChild[] = []
    for (let index = part.from; index < part.to; index++)
      drawn.push(part.draw?.({ row: part.rows[index] as never, index }))
    return drawn
  },
  { props: ['rows', 'from', 'to', 'draw'] },
)
