// Warnings on the floor: the footprint of every super that is winding up, in its side's colour, and the faint fan
// of the own attack when it spreads. It needs only a scene and a duel, so previews can use it too.
import { Color, type Object3D } from 'three';
import { clamp, clamp01, lerp } from '../../../../game/core/numbers';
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
/**
 * Where the own super goes, a streak of light says: as wide as its lane, within limits, and tapering to both ends. It only
 * repeats what the player has just done, so it is faint, and gone before the super strikes. It is widest at `shoulder`.
 */
const STREAK = { least: 14, widest: 44, shoulder: 0.35, fades: 0.6 } as const;
/** The heart lies in the glow. Both begin clear of the caster, and end at a share of the lane. */
const STROKES = [
  { from: 55, to: 1, width: 1, strength: 0.4, color: new Color(0.35, 1, 0.6) },
  { from: 75, to: 0.85, width: 0.45, strength: 0.55, color: new Color(0.85, 1, 0.92) },
] as const;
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
    const style = { ink: 0.4, hatched };
    for (const shape of superFootprint(caster, fighters, sr2)) {
      const marks = this.marks.pen(SIDE_COLOURS[side], style);
      if (shape.kind === 'disc') marks.disc(shape.x, shape.y, shape.radius, fill, rim);
      else if (shape.kind === 'lane' && side === 'own')
        drawStreak(marks, shape, clamp01(caster.superWindupT / (STREAK.fades * WINDUP_SECONDS)));
      else if (shape.kind === 'lane')
        marks.band(shape.x, shape.y, shape.angle, shape.length, shape.width, 2.2 * fill, rim);
      else marks.sector(shape.x, shape.y, shape.angle, shape.length, CONE_HALF_ANGLE, fill, rim);
    }
  }
}

/** Each stroke is two narrow sectors, each seen from its tip, which overlap where their soft ends meet. */
function drawStreak(
  marks: FloorMarks,
  { x, y, angle, length, width }: Point & { angle: number; length: number; width: number },
  opacity: number,
): void {
  const [dx, dy] = [Math.cos(angle), Math.sin(angle)];
  for (const { from, to, width: share, strength, color } of STROKES) {
    const halfWidth = (share * clamp(width, STREAK.least, STREAK.widest)) / 2;
    const shoulder = lerp(from, to * length, STREAK.shoulder);
    marks.pen(color);
    for (const tip of [from, to * length]) {
      const reach = Math.abs(shoulder - tip) + halfWidth / 4;
      const heading = tip < shoulder ? angle : angle + Math.PI;
      const halfAngle = Math.atan2(halfWidth, reach);
      marks.softSector(x + tip * dx, y + tip * dy, heading, reach, halfAngle, strength * opacity);
    }
  }
}
