// `MV.render`: one record that the parts of the stage fill with their members as they are loaded.
import { register } from '../game/core/registry';

/** Each part adds its own members by `declare module`, beside the code that fills them. */
export interface RenderServices {
  /** The quality of the 2D battle effects. */
  quality?: {
    readonly low: boolean;
    mode?: string;
    level?: string;
    autoDecided?: boolean;
    resetAuto?(): void;
    /** True for a frame to leave out, so that the frame rate holds. */
    paceSkip?(time: number): boolean;
  };
}

export const renderServices: RenderServices = {};

declare module '../game/core/registry' {
  interface Modules {
    render: RenderServices;
  }
}
register('render', renderServices);
