// Colours of whole and of weathered, broken bridges.

export interface BridgeLook {
  /**
   * Must not be empty. Planks of the deck pick by chance, so 0.6 of four tones gives the third;
   * planks that dangle go through the list in turn.
   */
  planks: readonly number[];
  post: number;
  sideRope: number;
  beam: number;
  gate: number;
  cap: number;
  landing: number;
  snapped: number;
  frayed: number;
}

/**
 * Spread first in both looks, so a look that names one of these colours itself would win.
 */
const SHARED = { beam: 0x6e4e46, gate: 0x94705e, landing: 0xa08c80, snapped: 0x9c7a66, frayed: 0xe0d0a8 };

export const WHOLE_LOOK: BridgeLook = {
  ...SHARED,
  planks: [0xcea690, 0xba907a, 0xdcb69e, 0xa88070],
  post: 0xeedcc4,
  sideRope: 0xe2caae,
  cap: 0xffdc9c,
};
export const BROKEN_LOOK: BridgeLook = {
  ...SHARED,
  planks: [0x9a8878, 0x8a7a6c, 0xa69686, 0x786a5e],
  post: 0xb8a688,
  sideRope: 0xa4947a,
  cap: 0xa0988c,
};

/** From far: fewer tones, further apart. */
export interface BoldLook {
  planks: readonly number[];
  bed: number;
  post: number;
  rope: number;
  landing: number;
  cap: number;
}

/**
 * `satisfies` checks the shape but keeps the exact keys, so that a misspelt look is a type error.
 */
export const BOLD_LOOKS = {
  whole: {
    planks: [0xecc6a2, 0xd0a07c],
    bed: 0x4c2c20,
    post: 0xa07458,
    rope: 0xfff0c8,
    landing: 0xc89a78,
    cap: 0xffe0a8,
  },
  broken: {
    planks: [0xd4b496, 0xb4927a],
    bed: 0x4a3830,
    post: 0x8a6a54,
    rope: 0xe4d4b4,
    landing: 0xa08468,
    cap: 0xd8c098,
  },
} as const satisfies Record<string, BoldLook>;
