// What the viewers' hosts ask of rooms that may be absent.

declare module '../../game/core/registry' {
  interface Modules {
    MVSeason2UI: { pedestalHat(key: string, sp: string): string | null };
  }
}

export {};
