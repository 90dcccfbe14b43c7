// How much of the dressing's full strength is shown. Layouts and tables were composed for bare ground; the plates
// are richly painted, the camera is close, and nothing that can be walked through may pass for cover.

export const RESTRAINT = {
  /** Share of the ground detail, and of that the share of its colouring. */
  detail: 0.22,
  detailHue: 0.6,
  /** Share of it on snow, whose flat tones would look soiled. */
  detailOnSnow: 0.25,
  /** Factors on its paving joints and dune ripples, of which the plates have their own. */
  joints: 0.1,
  dunes: 0.25,
  /** Factor on its glowing veins. */
  veins: 0.12,
  /** Opacity of the shapes on the floor. */
  floorShapes: 0.8,
  /** Factors on the size of stones, low props and upright sprites. */
  debris: 0.45,
  lowProps: 0.26,
  sprites: 0.8,
  /** No upright sprite is larger, or it would be taken for a bush. */
  largestSprite: 46,
  /** Pieces this near to a wall or a pond gather at its foot; the others are left out, so that lanes stay clear. */
  gatheredFrom: 190,
} as const;

/** By the letter of a prop. The slender ones and those of the stories are plainly no walls, so they keep more. */
const LANDMARK_SIZES = [
  { letters: 'wyzdqr', least: 10, share: 0.45 },
  { letters: 'tklvof', least: 40, share: 0.18 },
];
const BULKY = { least: 30, share: 0.12 };

/** Large landmarks shrink most, so that none is much wider than a fighter. */
export function shownLandmarkSize(letter: string, size: number): number {
  const { least, share } = LANDMARK_SIZES.find(({ letters }) => letters.includes(letter)) ?? BULKY;
  return least + share * size;
}
