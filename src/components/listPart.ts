import { type PropType, type VNodeChild, defineComponent, h } from 'vue'

type Draw = (place: { row: never; index: number }) => VNodeChild

/** Some of a list's rows. They are drawn anew by themselves, so that one more page costs a long list nothing. */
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
