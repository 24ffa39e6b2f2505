import { type PropType, type VNodeChild, defineComponent, h } from 'vue'

type Draw = (place: { row: never; index: number }) => VNodeChild

/** A group of a list's rows that renders on its own, so that one more page doesn't render all earlier rows again. */
export const ListPart = defineComponent({
  props: {
    rows: { type: Array as PropType<readonly object[]>, required: true },
    from: { type: Number, required: true },
    to: { type: Number, required: true },
    draw: { type: Function as PropType<Draw>, default: () => null },
  },
  setup: (part) => () => {
    const drawn: VNodeChild[] = []
    for (let index = part.from; index < part.to; index++)
      drawn.push(part.draw({ row: part.rows[index] as never, index }))
    return h('ul', { class: 'part' }, drawn)
  },
})
