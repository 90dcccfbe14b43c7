// What a formation is put together on: its random stream, its level of detail and the parts made so far.
// Every draw shapes all later ones, so the order of the calls in a shape builder is part of its look.
import type { BufferGeometry } from 'three';
import { TAU } from '../../../../game/core/numbers';
import {
  bakePiece,
  between,
  type ColorRule,
  chance,
  type FormationPart,
  type GlowRule,
  type GroundPoint,
  type HeightfieldOptions,
  heightfieldMesh,
  hexColor,
  type Outline,
  pickOne,
  placeGeometry,
  plusMinus,
  type Random,
  rockGeometry,
  roundedBlock,
  scatterInPolygon,
  signedDistance,
  type Tone,
  wobbleLoop,
} from '../../../kit3d/geometry';
import { type Growth, sceneryLook, type Triple } from '../../looks';

/** Builds a mass that fills the outline, and returns the height it reached. */
export type ShapeBuilder = (bench: Workbench, outline: Outline, role?: string) => number;

export interface Finish {
  color: ColorRule | Tone;
  /** Degrees. */
  crease: number;
  glow?: GlowRule | number;
}

interface Placement {
  at?: GroundPoint;
  /** Height of the piece's origin. */
  lift?: number;
  yaw?: number;
  rot?: Triple;
  scale?: Triple;
}

export interface RockForm {
  detail: number;
  amp: number;
  squash: number;
  floorY: number;
  cuts: number;
}

interface Mound {
  top: number;
  /** Height of the mesh, for standing pieces on it. */
  surface(point: GroundPoint): number;
}

export const RUBBLE_ROCK: RockForm = { detail: 2, amp: 0.35, squash: 0.7, floorY: -0.2, cuts: 3 };

export class Workbench {
  readonly parts: FormationPart[] = [];
  /** Single leaves on each puff of foliage. They are worth their triangles only close to the fight. */
  leaves = 0;

  constructor(
    readonly rng: Random,
    /** Fewer pieces, coarser meshes. */
    readonly lite: boolean,
    public growth: Growth = sceneryLook('passes'),
    /** Moves the hue of every slab toward this colour. What stands on the slabs keeps its own. */
    public tint?: number,
  ) {}

  between(low: number, high: number): number {
    return between(this.rng, low, high);
  }

  plusMinus(reach: number): number {
    return plusMinus(this.rng, reach);
  }

  chance(probability: number): boolean {
    return chance(this.rng, probability);
  }

  pick<Item>(list: readonly Item[]): Item {
    return pickOne(this.rng, list);
  }

  angle(): number {
    return this.between(0, TAU);
  }

  near(point: GroundPoint, reach: number): GroundPoint {
    return { x: point.x + this.plusMinus(reach), y: point.y + this.plusMinus(reach) };
  }

  /** A rotation that tips an upright piece by `tilt` along `direction`, with a random spin. */
  tipped(direction: number, tilt: number): Triple {
    return [Math.sin(direction) * tilt, this.between(0, 6), -Math.cos(direction) * tilt];
  }

  byDetail(full: number, lite: number): number {
    return this.lite ? lite : full;
  }

  wobble(outline: Outline, amplitude: number): Outline {
    return wobbleLoop(outline, amplitude, this.rng);
  }

  scatter(outline: Outline, minR: number, maxR: number, count: number, spacing?: number) {
    return scatterInPolygon(outline, this.rng, minR, maxR, count, spacing);
  }

  rock({ amp, ...form }: RockForm): BufferGeometry {
    return rockGeometry(this.rng, { amplitude: amp, ...form });
  }

  block(width: number, height: number, depth: number, segments: number): BufferGeometry {
    return roundedBlock(this.rng, width, height, depth, segments);
  }

  bake(piece: BufferGeometry, placement: Placement, { color, crease, glow }: Finish): void {
    const { at = { x: 0, y: 0 }, lift = 0, yaw = 0, rot = [0, yaw, 0], scale = [1, 1, 1] } = placement;
    placeGeometry(piece, [at.x, lift, at.y], rot, scale);
    bakePiece(this.parts, piece, colorRule(color), crease, typeof glow === 'number' ? () => glow : glow);
  }

  /** A rock of radius `size`, `flatness` times as high, turned at random. */
  stone(form: RockForm, at: GroundPoint, lift: number, size: number, flatness: number, finish: Finish): void {
    this.bake(
      this.rock(form),
      { at, lift, yaw: this.between(0, 6), scale: [size, flatness * size, size] },
      finish,
    );
  }

  mound(outline: Outline, options: HeightfieldOptions): Mound {
    return {
      top: heightfieldMesh(this.parts, outline, options),
      surface: ({ x, y }) => Math.max(0, options.fn(x, y, Math.max(0.1, signedDistance(x, y, outline)))),
    };
  }
}

function colorRule(color: ColorRule | Tone): ColorRule {
  if (typeof color === 'function') return color;
  const plain = typeof color === 'number' ? hexColor(color) : color;
  return () => plain;
}
