// Members of `MV` that some code asks for already, and that no room provides yet. Whoever builds one declares it
// beside itself, or imports it where the bands allow, and deletes it here. This list may only shrink: a journey
// finds every other member on the started game.
declare module '../game/core/registry' {
  interface Modules {}
}

export {};
