// Places on a body that markings and pieces are set by.
import type { V3 } from './vector';

/** A place on the skin, the way out of it, and the bone that carries it. */
export interface Spot {
  readonly at: V3;
  readonly out: V3;
  readonly bone: string;
  /** What is set on a spot off the middle gets a twin on the other side, unless this is set. */
  readonly single?: boolean;
}

/** A tail, neck or arm over a chain of bones. */
export interface Tube {
  readonly path: readonly V3[];
  readonly bones: readonly string[];
  readonly radius: (share: number) => number;
  /** The very end, looking on along the tube. */
  readonly end: Spot;
}
