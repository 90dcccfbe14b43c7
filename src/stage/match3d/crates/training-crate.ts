// The practice crate that crate fighters are drawn as: painted boards, a bullseye on every face and a pennant.

import {
  BoxGeometry,
  type BufferGeometry,
  ConeGeometry,
  CylinderGeometry,
  Group,
  Mesh,
  MeshStandardMaterial,
} from 'three';
import { TAU } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { lehmerStream } from '../../../game/core/rng';
import { mergeAll, plusMinus, type Random } from '../../kit3d/geometry';
import { disposeTree } from '../../kit3d/models/resources';
import {
  type Bearing,
  CORNERS,
  crackMaterial,
  crackPlanes,
  FACES,
  PaintedModel,
  poseCrate,
  SIDES,
} from './crate-kit';
import { CrateWear } from './crate-state';
import { DebrisPool, type Fragment, type Toss } from './debris';

const PAINT = {
  oak: 0xc98a4b,
  oakDark: 0xa86d36,
  oakDeep: 0x7a4a22,
  rim: 0xd69a58,
  cream: 0xf4e7c9,
  coral: 0xea5a3f,
  teal: 0x2a9d8f,
  crack: 0x3a2412,
} as const;
const INK = 1.5;
/**
 * The radius at which the model is drawn unscaled; a crate of radius 45 gets a scale of 1.5.
 */
const MODEL_RADIUS = 30;
/**
 * In model units. The side planes stand at 28.5, just outside the board fronts at 28.1, and the
 * lid plane at 43.9 clears the highest bullseye ring, which ends at 43.45.
 */
const CRACKS = { width: 48.45, height: 32, centreHeight: 20, distance: 28.5, lidHeight: 43.9 };
/**
 * Radii from the outermost ring inwards. The order matters, because the index also sets how far a
 * ring stands out and which colour it gets.
 */
const BULLSEYES = { lid: [17, 13, 8.6, 4.2], face: [10, 7.2, 4, 1.7] } as const;
/**
 * The lean is in radians. `poseCrate` adds shake and sink to the position as they are, so unlike
 * squash they do not grow with the crate's scale.
 */
const BEARING: Bearing = { squash: 0.16, shake: 1.6, lean: [0, 0.022, 0.09], sink: 1.6 };
const TOSS: Toss = { scatter: 0.35, speed: [120, 320], lift: [240, 560], spin: 7, extraLife: 0.4 };
const HIT_FLASH = 0.55;

export class TrainingCrate {
  readonly group = new Group();
  readonly body = new Group();
  readonly debris: DebrisPool;
  /**
   * Shared by the crate and its flag, so one change of the emissive intensity flashes both. It has
   * to be declared before `flag`, whose initialiser uses it.
   */
  private readonly material = new MeshStandardMaterial({
    vertexColors: true,
    roughness: 0.82,
    emissive: PAINT.coral,
    emissiveIntensity: 0,
  });
  private readonly flag = new Mesh(flagGeometry(), this.material);
  private readonly cracks: Mesh[];
  private readonly wear = new CrateWear();
  private readonly chance: Random;
  private readonly stance;
  private readonly fullScale: number;

  /** `number` makes crates that stand side by side sway and lean differently. */
  constructor(radius: number, number = 1) {
    this.fullScale = radius / MODEL_RADIUS;
    // Position is relative to `group`, so the crate stands on the group's origin. The remainder
    // keeps `leanTo` within one turn: number 3 gives 1.11, hence 0.11 of a turn.
    this.stance = {
      x: 0,
      y: 0,
      scale: this.fullScale,
      phase: 1.3 * number,
      leanTo: ((0.37 * number) % 1) * TAU,
    };
    // The pool and `fragments` draw from this one stream, so adding or removing a draw in either
    // changes how all later pieces fly.
    this.chance = lehmerStream(7919 * number + 13);
    // Hung on `group` and not on `body`, so the pieces stay visible when the body is hidden and
    // are not squashed or leaned with it. One burst takes 21 of the 34 slots.
    this.debris = DebrisPool.boards(this.group, 34, TOSS, this.chance);
    const planes = crackPlanes(CRACKS);
    this.cracks = (['light', 'heavy'] as const).map(
      (weight) => new Mesh(planes, crackMaterial(weight, PAINT.crack)),
    );
    this.flag.position.set(-22, 42.4, -22);
    this.body.add(
      setFields(new Mesh(crateGeometry(), this.material), { castShadow: true }),
      this.flag,
      ...this.cracks,
    );
    this.group.name = 'traincrate';
    this.group.add(this.body);
  }

  /** Boards are still flying. */
  get debrisAlive(): boolean {
    return this.debris.alive;
  }

  /** `pop` is the fighter's spawn pop factor. */
  update(hp: number, maxHp: number, alive: boolean, time: number, dt: number, pop = 1): void {
    const { body, wear, stance } = this;
    // The body's visibility doubles as the memory of the last `alive`, so the burst happens once,
    // at the change, and not on each frame of being dead.
    if (alive !== body.visible) {
      body.visible = alive;
      // Forgets the last health, so that the first look after a return cannot count as a blow.
      wear.reset();
      if (alive) this.debris.clear();
      else this.debris.burst(stance, fragments(this.chance), this.fullScale);
    }
    // Must come before the early return, or the boards would hang still while the crate is gone.
    this.debris.update(dt);
    if (!alive) return;

    // Has to run before the pose, the cracks and the flash, which all read the stage and kick it
    // sets.
    wear.follow(hp, maxHp, dt);
    stance.scale = this.fullScale * pop;
    poseCrate(body, stance, wear, BEARING, time);
    // Stage 1 shows the light crack alone; stage 2 shows both, with the heavy one added to it.
    for (const [index, crack] of this.cracks.entries()) crack.visible = wear.stage > index;
    this.flag.rotation.set(
      0,
      0.35 * Math.sin(3.1 * time + stance.phase),
      0.06 * Math.sin(2.2 * time + stance.phase),
    );
    this.material.emissiveIntensity = HIT_FLASH * wear.kick;
  }

  dispose(): void {
    disposeTree(this.group.removeFromParent());
  }
}

/** Only the frame has an ink line: round every board there would be more ink than wood. */
function crateGeometry(): BufferGeometry {
  const frame = new PaintedModel()
    .box([51, 32, 51], [0, 20, 0], PAINT.oakDeep)
    .box([57.5, 4, 57.5], [0, 3, 0], PAINT.oakDeep, 1)
    .box([57, 5, 57], [0, 37.5, 0], PAINT.rim, 1.2);
  // Kept apart from `frame` because `merged` inks every part of a model or none.
  const model = new PaintedModel().aroundFour(buildFace);
  for (const [x, z] of CORNERS) {
    frame.box([7, 38, 7], [24.5 * x, 21, 24.5 * z], PAINT.oakDeep, 1.4);
    model.box([6, 3.4, 6], [24 * x, 41.7, 24 * z], PAINT.teal);
  }
  for (const side of SIDES)
    model
      .box([2.2, 2, 53.2], [14 * side, 40.6, 0], PAINT.oakDark)
      .part(new BoxGeometry(58.8, 1.8, 1.6).rotateY((side * Math.PI) / 4), [0, 40.8, 0], PAINT.coral);
  for (const [ring, radius] of BULLSEYES.lid.entries())
    model.part(new CylinderGeometry(radius, radius, 0.5, 20), [0, 42 + 0.4 * ring, 0], ringPaint(ring));
  return mergeAll([frame.merged(INK), model.merged()]);
}

function buildFace(face: PaintedModel): void {
  for (let board = 0; board < 4; board++)
    face.box([48, 6.3, 2.2], [0, 8.75 + 7.5 * board, 27], board % 2 ? PAINT.oak : PAINT.oakDark);
  for (const side of SIDES) face.box([2.4, 6.5, 1.6], [19 * side, 9, 28.4], PAINT.teal);
  for (const [ring, radius] of BULLSEYES.face.entries())
    face.part(
      new CylinderGeometry(radius, radius, 0.6, 20).rotateX(Math.PI / 2),
      [0, 20, 28.8 + 0.3 * ring],
      ringPaint(ring),
    );
}

function flagGeometry(): BufferGeometry {
  // Four segments make a pyramid, which is laid on its side with the tip towards +x and then
  // flattened. Moving it by 7, half its length, puts the base on the pole, so turning the flag
  // swings it about the pole.
  const pennant = new ConeGeometry(4.6, 14, 4).rotateZ(-Math.PI / 2).scale(1, 1, 0.2);
  return new PaintedModel()
    .box([1.6, 22, 1.6], [0, 11, 0], PAINT.oakDeep)
    .part(pennant, [7, 18, 0], PAINT.coral)
    .merged(INK);
}

function fragments(chance: Random): Fragment[] {
  // The zero in a face's pair tells which way the board runs. For [1, 0] the lower board is 3
  // thick along x and 47.6 long along z, centred at [16.8, 12, 0].
  const board = ([x, z]: (typeof FACES)[number], upper: boolean): Fragment => ({
    at: [16.8 * x, upper ? 26 : 12, 16.8 * z],
    size: [x ? 3 : 47.6, 8.8, z ? 3 : 47.6],
    force: upper ? 1.2 : 1,
    colour: upper ? PAINT.oak : PAINT.oakDark,
    life: 1.5,
  });
  return [
    ...FACES.flatMap((face) => [board(face, false), board(face, true)]),
    { at: [0, 40, 0], size: [56, 5, 56], force: 0.6, colour: PAINT.rim, life: 1.6 },
    { at: [0, 3, 0], size: [50.4, 4, 50.4], force: 0.4, colour: PAINT.oakDeep, life: 1.5 },
    ...CORNERS.map(
      ([x, z]): Fragment => ({
        at: [22.4 * x, 20, 22.4 * z],
        size: [6, 32, 6],
        force: 1.1,
        colour: PAINT.oakDeep,
        life: 1.5,
      }),
    ),
    ...Array.from(
      { length: 6 },
      (_, chip): Fragment => ({
        at: [plusMinus(chance, 9), 24, plusMinus(chance, 9)],
        size: [7, 2, 5],
        force: 1.4,
        colour: ringPaint(chip),
        life: 1.2,
      }),
    ),
    { at: [0, 48, 0], size: [1.6, 22, 1.6], force: 1.2, colour: PAINT.oakDeep, life: 1.4 },
  ];
}

/**
 * Also called with a chip's index, so the six chips come out half cream and half coral.
 */
function ringPaint(ring: number): number {
  return ring % 2 ? PAINT.coral : PAINT.cream;
}
