// Colours of whole and of weathered, broken bridges.

export interface BridgeLook {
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
