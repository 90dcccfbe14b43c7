// The shape of the feet positions that the forge measures.

/** In shares of the image's smaller side; right and down. */
export type FeetOffset = readonly [dx: number, dy: number];

/** By kind of picture (still, thumbnail, portrait, painted art), then by its id. */
export type FeetTables = Readonly<Record<'s' | 't' | 'p' | 'a', Readonly<Record<string, FeetOffset>>>>;
