// Warnings on the floor: the footprint of every super that is winding up, in its side's colour, and the faint fan
// of the own attack when it spreads. It needs only a scene and a duel, so previews can use it too.
import { Color, type Object3D } from 'three';
import { clamp, clamp01 } from '../../../../game/core/numbers';
import type { DuelState, Fighter, Point } from '../../../../game/sim';
import { typeColor } from '../../../kit3d/element-colors';
import { modelStage } from '../../../kit3d/models/catalog';
import { heroRef } from '../../../kit3d/page/hero-ref';
import { colorblindOn, reduceMotionOn } from '../../../kit3d/switches';
import { FloorMarks } from '../marks/floor-marks';
import { ATTACK_TABLE } from './attack-table';
import { superFootprint } from './super-footprints';

const SIDE_COLOURS = {
  own: new Color(1, 0.5, 0.08),
  ally: new Color(0.3, 0.75, 1),
  foe: new Color(0.95, 0.1, 0.12),
  colourblindFoe: new Color(1, 0.45, 0.05),
} as const;
const WINDUP_SECONDS = 0.35;
const CONE_HALF_ANGLE = 0.6;
/** Hardly more than an edge. Nobody has to keep clear of their own. */
const FILL = { own: 0.06, others: 0.12 } as const;
/** Where the own super goes, an arrow says. It begins clear of its caster, and is as wide as its lane, within limits. */
const ARROW = { begins: 60, line: 4, leastHead: 20, largestHead: 56, headForWidth: 1 } as const;
const FAN = { fromSpread: 0.12, widest: 1.45, leastHalfWidth: 7, strength: 0.2 } as const;

export class AimTelegraph {
  readonly marks: FloorMarks;

  constructor(scene: Object3D) {
    this.marks = new FloorMarks(scene, 64);
  }

  /** `at` is where the own fighter is drawn. */
  update(state: DuelState, clock: number, at: Readonly<Point>, aim: number): void {
    const hero = state.fighters[heroRef.i];
    if (hero.alive) this.drawFan(hero, at, aim);
    for (const caster of state.fighters)
      if (caster.alive && caster.superWindupT > 0) this.drawWarning(state, caster, hero, clock);
    this.marks.commit();
  }

  dispose(): void {
    this.marks.dispose();
  }

  private drawFan(hero: Fighter, { x, y }: Point, aim: number): void {
    const { len, hw, spread } = ATTACK_TABLE[hero.sp][modelStage(hero.sp, hero.stage)];
    if (spread <= FAN.fromSpread) return;
    const halfAngle = Math.min(FAN.widest, spread / 2 + Math.atan2(Math.max(FAN.leastHalfWidth, hw), len));
    // Lines would look like a drawing error while nobody aims.
    this.marks.pen(typeColor(hero.type)).softSector(x, y, aim, len, halfAngle, FAN.strength);
  }

  private drawWarning({ fighters, sr2 }: DuelState, caster: Fighter, hero: Fighter, clock: number): void {
    const hatched = colorblindOn();
    const side =
      caster === hero ? 'own' : caster.team === hero.team ? 'ally' : hatched ? 'colourblindFoe' : 'foe';
    const strength = 0.5 + 0.7 * clamp01(1.15 - caster.superWindupT / WINDUP_SECONDS);
    const fill =
      (side === 'own' ? FILL.own : FILL.others) *
      strength *
      (reduceMotionOn() ? 1 : 0.85 + 0.15 * Math.sin(14 * clock));
    const rim = Math.min(0.9, strength);
    const marks = this.marks.pen(SIDE_COLOURS[side], { ink: 0.4, hatched });
    for (const shape of superFootprint(caster, fighters, sr2)) {
      if (shape.kind === 'disc') marks.disc(shape.x, shape.y, shape.radius, fill, rim);
      else if (shape.kind === 'lane' && side === 'own') drawArrow(marks, shape, rim);
      else if (shape.kind === 'lane')
        marks.band(shape.x, shape.y, shape.angle, shape.length, shape.width, 2.2 * fill, rim);
      else marks.sector(shape.x, shape.y, shape.angle, shape.length, CONE_HALF_ANGLE, fill, rim);
    }
  }
}

function drawArrow(
  marks: FloorMarks,
  { x, y, angle, length, width }: Point & { angle: number; length: number; width: number },
  opacity: number,
): void {
  const { begins, line, leastHead, largestHead, headForWidth } = ARROW;
  const head = clamp(headForWidth * width, leastHead, largestHead);
  const [dx, dy] = [Math.cos(angle), Math.sin(angle)];
  marks.lane(x + begins * dx, y + begins * dy, angle, length - begins - 0.8 * head, line, opacity);
  marks.arrowhead(x + length * dx, y + length * dy, angle, head, opacity);
}
