/** A square of so many pixels, in which a piece's unit has `unit` pixels and its middle stands at height `foot`. */
export const PHOTOGRAPH = { side: 1240, unit: 260, foot: 930 };
