// While the player aims, flat guides on the floor show where the shots will go and whom they would take.

import { Color, type Object3D } from 'three';
import { funFlags } from '../../../../game/core/flags';
import { own } from '../../../../game/core/own';
import { typeMult } from '../../../../game/rules/combat';
import type { SpeciesId } from '../../../../game/rules/creatures';
import { type DuelState, type Fighter, nearestVisibleFoe, type Point } from '../../../../game/sim';
import { typeColor } from '../../../kit3d/element-colors';
import { distanceBetween } from '../../../kit3d/geometry/polygons';
import { reduceMotionOn } from '../../../kit3d/switches';
import { angleTo, pickAimTarget } from '../../input/aim-helpers';
import type { InputReader } from '../../input/input-reader';
import { FloorMarks } from '../marks/floor-marks';
import { hasEdge } from '../matchup';
import { type GuidedAttack, guidedAttack, guidePrims } from './guide-prims';
import type { GuidePrim } from './guide-sketch';
import { findSeedLash } from './shape-guides';

export type AimInputState = Readonly<
  Pick<InputReader, 'localAiming' | 'manual' | 'localAim' | 'localAimDist' | 'superAiming'>
>;

interface AimView {
  state: DuelState;
  hero: Fighter;
  /** Where the hero is drawn. */
  at: Readonly<Point>;
  clock: number;
  yaw: number;
}

/** Shapes that reach only a share of the attack's range. */
const ADV_RANGE_SCALE = {
  slash: 0.33,
  lunge: 0.36,
  burst: 0.6,
  root: 0.58,
  dust: 0.73,
  ashblast: 0.66,
  howl: 0.72,
  spinedive: 0.6,
  lob: 0.65,
  wave: 0.7,
  meteor: 0.85,
} as const;
const ADV_WIDE_SHAPES = ['slash', 'burst', 'howl', 'frostclaw', 'feather'];
const LOCK = { widening: 0.3, lingerSeconds: 0.15, badgeRadius: 13 } as const;
const OPACITY = { manual: 0.95, auto: 0.42 } as const;
const DASH_EVERY = 22;
const RIM_WIDTH = 4;
/** A phone shows an arena unit as less than a pixel. */
const LINE_BOOST = 1.5;
const INKED = { ink: 0.8 } as const;
const WHITE = new Color(0xffffff);
const ADVANTAGE_GREEN = new Color(0x3fe07a);
const CHEVRON_GREEN = 0x06210f;
/** The element's colour alone would vanish on a floor of its own kind. */
const PALENESS = 0.42;

export class AimGuides {
  readonly marks: FloorMarks;
  private readonly colour = new Color();
  private readonly lockOn = funFlags.on('typeAdv');
  private lock: { target: Fighter; until: number } | undefined;
  /** Kept with its species, since a spectator's hero changes. */
  private attack: (GuidedAttack & { species: SpeciesId }) | undefined;

  constructor(scene: Object3D) {
    this.marks = new FloorMarks(scene, 160, 6);
  }

  update(view: AimView, input: AimInputState): void {
    const aimsAttack = view.hero.alive && input.localAiming && !input.superAiming;
    if (!aimsAttack || !input.manual) this.lock = undefined;
    this.colour.set(typeColor(view.hero.type)).lerp(WHITE, PALENESS);
    if (aimsAttack) this.drawAttack(view, input);
    this.marks.commit();
  }

  dispose(): void {
    this.marks.dispose();
  }

  private drawAttack(view: AimView, { manual, localAim: aim, localAimDist: aimDist }: AimInputState): void {
    const { state, hero, at, clock } = view;
    const { shape, aim: attack } = this.attackOf(hero);
    const wave = reduceMotionOn() ? 0.45 : Math.sin(7 * clock);
    const locked =
      manual && this.lockOn ? this.lockedTarget(view, aim, shape, attack.range ?? hero.range) : undefined;
    const autoTarget = manual ? null : nearestVisibleFoe(state, hero);
    if (locked) this.colour.lerp(ADVANTAGE_GREEN, 0.5 + 0.2 * wave);

    const foeDist = autoTarget ? distanceBetween(hero, autoTarget) : undefined;
    const lash = attack.seedLink ? findSeedLash(state, hero, attack) : undefined;
    this.marks.pen(this.colour, INKED);
    for (const prim of guidePrims(attack.shape ?? shape, {
      attack,
      aim,
      aimDist,
      manual,
      foeDist,
      hero,
      arena: state,
      clock,
      lash,
    }))
      this.drawPrim(prim, at, manual ? OPACITY.manual : OPACITY.auto);

    if (manual) this.drawBrackets(at, aim, hero.r);
    if (locked) this.drawLock(view, aim, locked, 0.65 + 0.35 * wave);
    if (autoTarget)
      this.marks
        .pen(WHITE, INKED)
        .ring(autoTarget.x, autoTarget.y, lockRadius(autoTarget), 4, 0.45 + 0.2 * Math.sin(8 * clock));
  }

  private attackOf(hero: Fighter): GuidedAttack {
    if (this.attack?.species !== hero.sp) this.attack = { species: hero.sp, ...guidedAttack(hero) };
    return this.attack;
  }

  /** A foe in the lane that the attack is strong against. It stays locked for a moment after it has left the lane. */
  private lockedTarget(
    { state, hero, clock }: AimView,
    aim: number,
    shape: string,
    range: number,
  ): Fighter | undefined {
    const reach = range * (own(ADV_RANGE_SCALE, shape) ?? 1);
    const widening = ADV_WIDE_SHAPES.includes(shape) ? LOCK.widening : 0;
    const target = pickAimTarget(state, hero, aim, reach, widening, (mine, theirs) =>
      hasEdge(typeMult(mine, theirs)),
    );
    if (target) this.lock = { target, until: clock + LOCK.lingerSeconds };
    else if (this.lock && (clock >= this.lock.until || !this.lock.target.alive)) this.lock = undefined;
    return this.lock?.target;
  }

  private drawPrim(prim: GuidePrim, origin: Point, opacity: number): void {
    const { marks } = this;
    if (prim.k === 'disc') {
      marks.disc(
        origin.x + prim.at.x,
        origin.y + prim.at.y,
        prim.r,
        prim.fill * opacity,
        prim.rim * opacity,
        RIM_WIDTH,
      );
    } else if (prim.k === 'tri') {
      marks.arrowhead(origin.x + prim.at.x, origin.y + prim.at.y, prim.angle, prim.size, opacity);
    } else {
      const { from, to, width, alpha, dashed } = prim;
      const length = distanceBetween(from, to);
      if (length <= 0.5) return;
      const angle = angleTo(from.x, from.y, to.x, to.y);
      marks.lane(
        origin.x + from.x,
        origin.y + from.y,
        angle,
        length,
        width + LINE_BOOST,
        alpha * opacity,
        0,
        dashed ? Math.min(length, DASH_EVERY) : 0,
      );
    }
  }

  /** Two chevrons beside the aim line, pointing away from it: the sign that the player aims by hand. */
  private drawBrackets(at: Point, aim: number, radius: number): void {
    const [dx, dy] = [Math.cos(aim), Math.sin(aim)];
    this.marks.pen(WHITE, INKED);
    for (const side of [-1, 1]) {
      const x = at.x + dx * (radius + 16) - dy * 12.6 * side;
      const y = at.y + dy * (radius + 16) + dx * 12.6 * side;
      this.drawChevron(x, y, aim + (side * Math.PI) / 2, 1.03, 7, 3);
    }
  }

  private drawLock({ hero, at, yaw }: AimView, aim: number, target: Fighter, opacity: number): void {
    const radius = lockRadius(target);
    const distance = Math.max(hero.r + 10, distanceBetween(hero, target) - radius);
    const x = at.x + Math.cos(aim) * distance;
    const y = at.y + Math.sin(aim) * distance;
    this.marks
      .pen(ADVANTAGE_GREEN, { ink: 1 })
      .ring(target.x, target.y, radius, 5, opacity)
      .disc(x, y, LOCK.badgeRadius, 1);
    const screenUp = -Math.PI / 2 - yaw;
    this.marks.pen(CHEVRON_GREEN);
    this.drawChevron(x + Math.cos(screenUp) * 5, y + Math.sin(screenUp) * 5, screenUp, 0.7, 11, 4);
  }

  /** From its tip. */
  private drawChevron(
    x: number,
    y: number,
    pointing: number,
    halfAngle: number,
    length: number,
    width: number,
  ): void {
    for (const side of [-1, 1])
      this.marks.lane(x, y, pointing + Math.PI + side * halfAngle, length, width, 1);
  }
}

/** Just outside the ring that every fighter stands on. */
function lockRadius({ r }: Fighter): number {
  return r * 1.7 + 4;
}
