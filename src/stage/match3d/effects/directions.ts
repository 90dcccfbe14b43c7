// Left and right of a heading.

export const ACROSS = Math.PI / 2;
export const SIDES = [-1, 1] as const;
