// What the shell asks of the things drawn on a canvas.

export interface VolumeControl {
  setVolume(volume: number): void;
  getVolume(): number;
}

/** Filled by several parts of the stage; each adds its members here or by `declare module`. */
export interface RenderServices {
  creatureArtScale?(sp: string, stageKey: string): number;
  preloadVarnel?(): void;
  preloadHudArt?(): void;
  quality?: {
    readonly low: boolean;
    mode?: string;
    level?: string;
    autoDecided?: boolean;
    resetAuto?(): void;
    /** True for a frame to leave out, so that the frame rate holds. */
    paceSkip?(time: number): boolean;
  };
  seasonFx?: { attachShop(): void };
}

declare module '../../game/core/registry' {
  interface Modules {
    MVSanct3D: { warm(ms: number): void };
    render: RenderServices;
  }
}
