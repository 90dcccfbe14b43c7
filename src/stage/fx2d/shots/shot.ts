/** One shot at one moment, as the painters of this folder are asked for it. */
export interface Shot {
  x: number;
  y: number;
  radius: number;
  /** A shape or an element without a drawing of its own gets a plainer one. */
  shape: string;
  element: string;
  /** In CSS. The drawing's own where it is left out. */
  colour?: string;
  /** Seconds on the caller's clock. */
  time?: number;
  /** Of evolution, from 0 to 2. */
  stage?: number;
}
