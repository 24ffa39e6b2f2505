// jsdom has no animations: for the guard against double taps every window has then long been there.
Object.assign(globalThis, {
  KeyframeEffect: class {},
  Animation: class {
    currentTime = Infinity
    play() {}
  },
})
