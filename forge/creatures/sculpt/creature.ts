// The workbench on which one form of a species is put together. All measures are in head radii: a cub is
// about four tall and an elder eight, so that what is made for a head fits every stage.
import { Quaternion } from 'three';
import type { Stage } from '../../../src/game/rules/creatures';
import type { Bearing, Performer } from '../motion/moment';
import { type Bone, link, otherSide } from '../motion/pose';
import { type Rgb, rgb } from './color';
import { chiselled, ellipsoid, exit, gradient, roundCone, type Shape, type Soft, union } from './field';
import type { Mask } from './masks';
import { type Mesh, mirrored, reshape, type Weights } from './mesh';
import type { Spot, Tube } from './spots';
import {
  aim,
  along,
  curveOf,
  mirror,
  radii,
  spread,
  stretchAt,
  tangent,
  unit,
  type V3,
  ZERO,
} from './vector';

export type { Spot, Tube };

interface Limb {
  readonly from: V3;
  readonly to: V3;
  readonly fromRadius: number;
  readonly toRadius: number;
}

/** A species file: builds the form of `creature.stage`. */
export type Design = (creature: Creature) => void;

export interface SoftOptions {
  readonly blend?: number;
  /** Degrees about x, y and z, for balls. */
  readonly tilt?: V3;
  readonly island?: string;
  readonly carve?: boolean;
  /** Shapes off the middle get a twin on the other side unless this is set. */
  readonly single?: boolean;
}

export interface Marking {
  readonly color: Rgb;
  /** Bones or islands whose skin takes it. */
  readonly on: RegExp;
  readonly mask: Mask;
  /** Width of a soft edge; 0 is crisp. */
  readonly soft: number;
  readonly glow: boolean;
}

const BODY = 'body';
const OFF_MIDDLE = 0.02;
/** The directions from the middle of the head that a hat covers. Horns and antlers grow further aside. */
const UNDER_HAT = { aside: 0.4, up: 0.7 };

export class Creature {
  readonly bones: Bone[] = [{ name: 'root', parent: -1, at: ZERO, turn: new Quaternion() }];
  readonly softs: Soft[] = [];
  readonly markings: Marking[] = [];
  /** Markings that lie over all others, whenever they were made: the inside of the mouth. */
  readonly linings: Marking[] = [];
  readonly pieces: Mesh[] = [];
  /** Eyes and lines are never simplified, so they come in a fine and a coarse make. */
  readonly features = { fine: [] as Mesh[], coarse: [] as Mesh[] };
  /** Middle of the head. */
  head: V3 = ZERO;
  performer?: Performer;
  /** How this form holds itself when it stands. */
  bearing: Bearing = {};
  /** Colour of the parts that are polished: crystal, gold, wet skin. */
  gloss?: string;
  /** How far above the bare skull a hat rests: on a helmet, a cap of wool, a stump. */
  hatLift = 0;

  /** An elder's finished head is enlarged a little, or its face would be lost in a small picture. */
  headSize: number;

  constructor(readonly stage: Stage) {
    this.headSize = this.by(1, 1, 1.16);
  }

  /** The value for this stage. */
  by<T>(cub: T, youth: T, elder: T): T {
    return [cub, youth, elder][this.stage];
  }

  /** Bones ending in _L bring their _R twin. */
  bone(name: string, parent: string, at: V3, turn = new Quaternion()): void {
    if (this.has(name)) throw new Error(`bone ${name} exists twice`);
    this.bones.push({ name, parent: this.indexOf(parent), at, turn });
    if (!name.endsWith('_L')) return;
    const twinTurn = new Quaternion(turn.x, -turn.y, -turn.z, turn.w);
    this.bones.push({
      name: otherSide(name),
      parent: this.indexOf(otherSide(parent)),
      at: mirror(at),
      turn: twinTurn,
    });
  }

  has(bone: string): boolean {
    return this.bones.some(({ name }) => name === bone);
  }

  /** The bone for a crisp piece. Only a form that has a crest gets a bone for it. */
  carrier(bone: string): string {
    if (bone === 'crest' && !this.has(bone)) this.bone(bone, 'crown', this.head);
    return bone;
  }

  indexOf(bone: string): number {
    const index = this.bones.findIndex(({ name }) => name === bone);
    if (index < 0) throw new Error(`no bone ${bone}`);
    return index;
  }

  /** Where a bone's joint lies. */
  joint(bone: string): V3 {
    return this.bones[this.indexOf(bone)].at;
  }

  /** Bones stem_01, stem_02 … along a path; a stem ending in _L makes them on both sides. */
  chain(stem: string, parent: string, path: readonly V3[], count: number): string[] {
    const names = Array.from({ length: count }, (_, index) => link(stem, index + 1));
    for (const [index, name] of names.entries())
      this.bone(name, names[index - 1] ?? parent, along(path, index / count));
    return names;
  }

  ball(bone: string, at: V3, size: number | V3, color: string, options: SoftOptions = {}): void {
    const [x, y, z] = options.tilt ?? ZERO;
    this.addSoft(bone, ellipsoid(at, radii(size), options.tilt), color, options);
    if (hasTwin(options, at))
      this.addSoft(otherSide(bone), ellipsoid(mirror(at), radii(size), [x, -y, -z]), color, options);
  }

  limb(
    bone: string,
    { from, to, fromRadius, toRadius }: Limb,
    color: string,
    options: SoftOptions = {},
  ): void {
    this.addSoft(bone, roundCone(from, to, fromRadius, toRadius), color, options);
    if (hasTwin(options, from, to))
      this.addSoft(
        otherSide(bone),
        roundCone(mirror(from), mirror(to), fromRadius, toRadius),
        color,
        options,
      );
  }

  /** A chiselled stone; an island of its own unless told otherwise. */
  boulder(bone: string, at: V3, size: number | V3, color: string, options: SoftOptions = {}): void {
    const places = hasTwin(options, at) ? [at, mirror(at)] : [at];
    for (const [index, place] of places.entries()) {
      const seed = this.softs.length + 1;
      const stone = { island: `stone ${seed}`, blend: 0.05, ...options };
      this.addSoft(index ? otherSide(bone) : bone, chiselled(place, radii(size), seed), color, stone);
    }
  }

  /** A smooth tube over a new chain of bones; `widths` are radii from root to tip. */
  tube(
    stem: string,
    parent: string,
    path: readonly V3[],
    widths: readonly number[],
    color: string,
    options: SoftOptions & { readonly links?: number } = {},
  ): Tube {
    const bones = this.chain(stem, parent, path, options.links ?? 3);
    const radius = curveOf(widths);
    for (const [index, bone] of bones.entries()) {
      const stops = spread(
        Math.ceil((path.length * 6) / bones.length) + 1,
        index / bones.length,
        (index + 1) / bones.length,
      );
      const stretch = (side: (point: V3) => V3): Shape =>
        union(
          stops
            .slice(1)
            .map((to, stop) =>
              roundCone(
                side(along(path, stops[stop])),
                side(along(path, to)),
                radius(stops[stop]),
                radius(to),
              ),
            ),
        );
      // Only the root melts into the body: wide joints along a tube would swell into beads.
      const shaping = { ...options, blend: index === 0 ? (options.blend ?? 0.25) : 0.002 };
      this.addSoft(
        bone,
        stretch((point) => point),
        color,
        shaping,
      );
      if (stem.endsWith('_L')) this.addSoft(otherSide(bone), stretch(mirror), color, shaping);
    }
    return {
      path,
      bones,
      radius,
      end: { at: along(path, 1), out: tangent(path, 1), bone: bones[bones.length - 1] },
    };
  }

  /** A marking with a crisp edge. */
  mark(color: string, on: RegExp, mask: Mask): void {
    this.markings.push({ color: rgb(color), on, mask, soft: 0, glow: false });
  }

  /** A crisp marking that shines: lava, runes, starlight. */
  shine(color: string, on: RegExp, mask: Mask): void {
    this.markings.push({ color: rgb(color), on, mask, soft: 0, glow: true });
  }

  /** Unlit, since a shut mouth would bake to black. */
  lining(color: string, on: RegExp, mask: Mask): void {
    this.linings.push({ color: rgb(color), on, mask, soft: 0, glow: true });
  }

  /** An airbrushed marking. */
  blush(color: string, on: RegExp, mask: Mask, soft = 0.3): void {
    this.markings.push({ color: rgb(color), on, mask, soft, glow: false });
  }

  /** Adds a crisp piece on one bone, or spread over a chain from its root to its tip. */
  add(bones: string | readonly string[], piece: Mesh, twin = false): void {
    this.pieces.push(...this.bound(bones, piece, twin));
  }

  /** Adds a piece at a spot, with a twin when the spot lies off the middle. */
  attach(spot: Spot, piece: Mesh): void {
    this.add(spot.bone, piece, hasTwin(spot, spot.at));
  }

  feature(bone: string | readonly string[], make: (fine: boolean) => Mesh, twin = false): void {
    this.features.fine.push(...this.bound(bone, make(true), twin));
    this.features.coarse.push(...this.bound(bone, make(false), twin));
  }

  /** The shapes whose bone fits, without jaws, stones and other islands laid over them. */
  skin(of: RegExp): Soft[] {
    const fitting = this.softs.filter(({ bone }) => of.test(bone));
    const body = fitting.filter(({ island }) => island === BODY);
    return body.length > 0 ? body : fitting.slice(0, 1);
  }

  /** Where a ray from inside leaves the skin of some bones. */
  spot(of: RegExp, from: V3, way: V3): Spot {
    const skin = this.skin(of);
    const at = exit(skin, from, unit(way));
    const nearest = skin.reduce((best, other) =>
      best.distance(...at) <= other.distance(...at) ? best : other,
    );
    return { at, out: unit(gradient(skin, at)), bone: nearest.bone };
  }

  onHead(heading: number, elevation: number): Spot {
    return this.onHeadToward(aim(heading, elevation));
  }

  /**
   * What grows on the head hangs on the `crown` bone, so that hats find the bare skull;
   * what would pierce a hat hangs on `crest`, which the game tucks away under one.
   */
  onHeadToward(way: V3): Spot {
    const covered = Math.abs(way[0]) < UNDER_HAT.aside && way[1] > UNDER_HAT.up;
    return { ...this.spot(/^head$/, this.head, way), bone: covered ? 'crest' : 'crown' };
  }

  private addSoft(wished: string, shape: Shape, color: string, options: SoftOptions): void {
    // Skin cannot be tucked away: a hat rests on it (`hatLift`).
    const bone = wished === 'crest' ? 'crown' : wished;
    this.indexOf(bone);
    const { blend = 0.25, carve = false, island = BODY } = options;
    this.softs.push({
      center: shape.center,
      reach: shape.reach,
      distance: shape.distance,
      bone,
      color: rgb(color),
      blend,
      carve,
      island,
    });
  }

  private bound(bones: string | readonly string[], piece: Mesh, twin: boolean): Mesh[] {
    const chain = typeof bones === 'string' ? [this.carrier(bones)] : bones;
    const bind = (mesh: Mesh, names: readonly string[]): Mesh =>
      reshape(mesh, (corner) => ({ weights: chainWeights(names, corner.along) }));
    return twin ? [bind(piece, chain), bind(mirrored(piece), chain.map(otherSide))] : [bind(piece, chain)];
  }
}

function hasTwin(options: SoftOptions, ...points: V3[]): boolean {
  return !options.single && points.some(([x]) => Math.abs(x) > OFF_MIDDLE);
}

function chainWeights(chain: readonly string[], share: number): Weights {
  if (chain.length === 1) return { [chain[0]]: 1 };
  const [index, fraction] = stretchAt(chain.length, (share * chain.length - 0.5) / (chain.length - 1));
  return { [chain[index]]: 1 - fraction, [chain[index + 1]]: fraction };
}
