// The three quality tiers, and how many pixels each may draw on a screen.

export const TIER_ORDER = ['low', 'medium', 'high'] as const;
/**
 * The list must run from the lowest tier to the highest: the governor finds its neighbour by
 * index, one less for a step down and one more for a step up.
 */
export type QualityTier = (typeof TIER_ORDER)[number];

export interface TierSettings {
  readonly msaa: number;
  /** Pixel-ratio ceiling. */
  readonly maxPR: number;
  /** Most device pixels drawn. */
  readonly pxBudget: number;
  /** Shadow map size in texels; 0: no shadows. */
  readonly shadow: number;
  /** Frames between two redraws of moving shadows. */
  readonly shadowEvery: number;
  readonly post: boolean;
  readonly bloomRatio: number;
  readonly bloomLevels: number;
  readonly bloomStrength: number;
  readonly fxaa: boolean;
  /** Soften what lies outside the play area. */
  readonly rimFx: boolean;
}

export const QUALITY_TIERS: Readonly<Record<QualityTier, TierSettings>> = {
  low: {
    msaa: 0,
    maxPR: 1.25,
    pxBudget: 2_000_000,
    shadow: 0,
    shadowEvery: 4,
    post: false,
    bloomRatio: 4,
    bloomLevels: 0,
    bloomStrength: 0,
    fxaa: false,
    rimFx: false,
  },
  medium: {
    msaa: 0,
    maxPR: 1.5,
    pxBudget: 3_200_000,
    shadow: 1024,
    shadowEvery: 3,
    post: true,
    bloomRatio: 4,
    bloomLevels: 3,
    bloomStrength: 0.34,
    fxaa: true,
    rimFx: true,
  },
  high: {
    msaa: 4,
    maxPR: 2,
    pxBudget: 4_400_000,
    shadow: 2048,
    shadowEvery: 1,
    post: true,
    bloomRatio: 4,
    bloomLevels: 3,
    bloomStrength: 0.42,
    fxaa: false,
    rimFx: true,
  },
};

export const PHONE_PR_CAPS = { low: 1.25, medium: 1.5, high: 1.5 } as const;
const TIER_ANISOTROPY = { low: 2, medium: 4, high: 8 } as const;
const MSAA_PIXEL_LIMIT = 2_400_000;

export interface PixelOverrides {
  readonly samples?: number;
  readonly maxPR?: number;
}

export interface TierPixels {
  readonly pixelRatio: number;
  readonly msaa: number;
  readonly pixels: number;
}

/**
 * Shared by the whole page, and at the value for high until setAnisotropyFor is first called.
 */
let anisotropy: number = TIER_ANISOTROPY.high;

/**
 * Accepts anything, so that query parameters and stored values can be tested as they come; null or
 * a different spelling is simply no tier.
 */
export function isTierName(value: unknown): value is QualityTier {
  return TIER_ORDER.some((tier) => tier === value);
}

/** For textures made from now on. */
export function currentAnisotropy(): number {
  return anisotropy;
}

export function setAnisotropyFor(tier: QualityTier): void {
  anisotropy = TIER_ANISOTROPY[tier];
}

export function tierPixels(
  width: number,
  height: number,
  deviceRatio: number,
  tier: TierSettings,
  overrides: PixelOverrides = {},
): TierPixels {
  const area = width * height;
  // A device ratio of 0 or NaN counts as 1. An override replaces the tier's ceiling and may exceed
  // it, but the pixel budget below still applies.
  let pixelRatio = Math.min(deviceRatio || 1, overrides.maxPR ?? tier.maxPR);
  // Pixels grow with the square of the ratio, hence the root. High at 1920x1080 and ratio 2 would
  // draw 8,294,400 pixels, so the ratio drops to about 1.46. The floor of 1 outranks the budget:
  // low at 2560x1440 still draws 3,686,400.
  if (area * pixelRatio ** 2 > tier.pxBudget) pixelRatio = Math.max(1, Math.sqrt(tier.pxBudget / area));
  const pixels = area * pixelRatio ** 2;
  const samples = overrides.samples ?? tier.msaa;
  // At 4.4 million pixels the 4 samples of high become 2; counts of 2 or fewer pass unchanged.
  return { pixelRatio, msaa: samples > 2 && pixels > MSAA_PIXEL_LIMIT ? 2 : samples, pixels };
}
