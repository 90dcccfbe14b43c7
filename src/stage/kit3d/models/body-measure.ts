// The size of a creature without its ornament: no tail, wings, ears, horns, mane or halo.

/** In the units of the model's file, at rest. The model stands on y = 0 and looks along +z. */
export interface BodyMeasure {
  readonly height: number;
  readonly width: number;
  readonly length: number;
  /** Where the middle of its weight lies on z. */
  readonly middle: number;
  /** How large it looks in a match: the side of a square as large as what the body covers on the screen. */
  readonly bulk: number;
  /** Height and bulk of the whole model, ornament and all. */
  readonly top: number;
  readonly spread: number;
  /** The scale, in hundredths, at which it fills a menu's usual platform, over whose edge no wing or tail may reach. */
  readonly fit: number;
}
