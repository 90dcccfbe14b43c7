// The materials of water, lava and sparks. The define `TIER` (0 to 2) scales the work of their shaders.
import {
  Color,
  CustomBlending,
  type IUniform,
  OneFactor,
  OneMinusSrcAlphaFactor,
  ShaderMaterial,
  Vector3,
} from 'three';
import type { QualityTier } from '../quality/tiers';
import type { LiquidKind } from './pond-geometry';
import { LAVA_FRAGMENT, LAVA_VERTEX } from './shaders/lava';
import { SPARK_FRAGMENT, SPARK_VERTEX } from './shaders/sparks';
import { WATER_FRAGMENT, WATER_VERTEX } from './shaders/water';

/**
 * Read as red, green, blue for a colour, or as x, y, z for a direction.
 */
type Triple = readonly [number, number, number];

export interface LiquidOptions {
  /** In seconds. */
  uTime: IUniform<number>;
  /** Ten fighters: position and strength of their wakes. */
  uWho?: IUniform<Vector3[]>;
  tier: QualityTier;
  /**
   * The three numbers reach the shader as linear colour, since Color converts hex and named
   * colours but not plain components.
   */
  color?: Triple;
  sun?: Triple;
  /** False turns the sun's shading off. */
  lit?: boolean;
  pale?: number;
  glow?: number;
}

const TIER_LEVEL: Record<QualityTier, number> = { high: 2, medium: 1, low: 0 };
/**
 * Stands in when no fighters are given: strength 0 and a place 1e9 units away. Materials built
 * without uWho hold this same object, so writing to it would change them all.
 */
const NOBODY = { value: Array.from({ length: 10 }, () => new Vector3(1e9, 1e9, 0)) };
/** Alpha 1 covers what lies below, alpha 0 only adds light. */
const PREMULTIPLIED = { blending: CustomBlending, blendSrc: OneFactor, blendDst: OneMinusSrcAlphaFactor };

/**
 * The uTime and uWho objects go into the uniforms as they are, not copied, so raising uTime.value
 * once moves each material built from it.
 */
export function liquidMaterial(kind: LiquidKind, options: LiquidOptions): ShaderMaterial {
  const { uTime, tier, uWho = NOBODY, color = [0.04, 0.4, 0.5], sun = [-0.5, 0.8, -0.35] } = options;
  const { lit = true, pale = 0, glow = 0 } = options;
  const shared = {
    name: `liquid-${kind}-${tier}`,
    defines: { TIER: TIER_LEVEL[tier] },
    transparent: true,
    precision: 'highp',
  } as const;
  // Lava takes only the clock; colour, sun, lit, pale and glow are for water. It also keeps depth
  // writing on, which water turns off.
  if (kind === 'lava') {
    const stages = { vertexShader: LAVA_VERTEX, fragmentShader: LAVA_FRAGMENT };
    return new ShaderMaterial({ ...shared, ...stages, ...PREMULTIPLIED, uniforms: { uTime } });
  }
  return new ShaderMaterial({
    ...shared,
    vertexShader: WATER_VERTEX,
    fragmentShader: WATER_FRAGMENT,
    depthWrite: false,
    uniforms: {
      uTime,
      uWho,
      uSun: { value: new Vector3(...sun).normalize() },
      uCol: { value: new Color(...color) },
      uSky: { value: new Color(0.52, 0.72, 0.95) },
      uPale: { value: pale },
      uGlow: { value: glow },
      uLit: { value: Number(lit) },
    },
  });
}

/**
 * The last blendDst must stay after the spread, which would otherwise put OneMinusSrcAlphaFactor
 * back. With both factors One, sparks only add light: 0.3 over 0.5 gives 0.8, whatever their
 * alpha. The tier enters only the name here.
 */
export function sparkMaterial({ uTime, tier }: LiquidOptions): ShaderMaterial {
  return new ShaderMaterial({
    name: `liquid-sparks-${tier}`,
    vertexShader: SPARK_VERTEX,
    fragmentShader: SPARK_FRAGMENT,
    uniforms: { uTime, uH: { value: 800 } },
    transparent: true,
    depthWrite: false,
    ...PREMULTIPLIED,
    blendDst: OneFactor,
  });
}
