// What the unit tests' page lacks.

// jsdom has no animations: for the guard against double taps every window has then long been there.
Object.assign(globalThis, {
  KeyframeEffect: class {},
  Animation: class {
    currentTime = Infinity
    play() {}
  },
})

// From version 25 on, Node has stores of its own, which hide the page's.
const page = (globalThis as unknown as { jsdom: { window: Window } }).jsdom.window
for (const store of ['localStorage', 'sessionStorage'] as const)
  Object.defineProperty(globalThis, store, { value: page[store], configurable: true })
