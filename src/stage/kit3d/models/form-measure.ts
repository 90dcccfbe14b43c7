// What a 3D page would else measure on the files of each form whenever it loads them.
import type { Strides } from '../actor/strides';

export interface FormMeasure {
  /** For a model of height 1. Without them the speed of the walk and run clips is only guessed. */
  readonly strides: Strides;
  readonly hero: RestMeasure;
  readonly foe: RestMeasure;
  readonly still: StillMeasure;
}

/** Of a model file before it is first posed, in its own units. */
export interface RestMeasure {
  readonly low: number;
  readonly high: number;
  /** From the middle of its height to its farthest point. */
  readonly reach: number;
}

/** Of the still that stands in for a model. */
export interface StillMeasure {
  /** Shares of the picture's height, from its top, between which it is opaque. */
  readonly top: number;
  readonly bottom: number;
  /** Mean brightness of its opaque part. */
  readonly luma: number;
  /** The factor that makes it look as large as the painted art. */
  readonly growth: number;
}
