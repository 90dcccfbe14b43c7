// Who dashed, from where to where: the element bursts open where the fighter pushed off, and a streak as wide as its
// body leads from there to it. After the dash the streak runs up to the fighter, so that for a moment both ends show.
// With reduced motion nothing flies off.
import type { Color } from 'three';
import { own } from '../../../game/core/own';
import type { ElementId } from '../../../game/rules/data/elements';
import type { Fighter } from '../../../game/sim';
import { inWater } from '../../kit3d/actor/in-water';
import { reduceMotionOn } from '../../kit3d/switches';
import { between } from './chance';
import { ACROSS } from './directions';
import { type ElementKit, typeKit, WHITE } from './kits';
import type { SpriteName } from './particles/sprites';
import { signaturePuff } from './projectiles/draws/signature-puffs';
import { projFxOn } from './switches';
import type { VfxSystem } from './vfx-system';

interface Dash {
  fromX: number;
  fromY: number;
  toX: number;
  toY: number;
  seenAt: number;
  droppedAt: number;
}

/** What opens where the fighter pushes off, and what stays behind on the way. */
interface Look {
  burst: SpriteName;
  bit: SpriteName;
  /** A share of the body's. */
  size: number;
  /** The burst is a wisp in the element's palest tone, where its own would be as dark as the fighter. */
  pale?: boolean;
  /** The bit lies along the way, or stands as it is drawn; others tumble. */
  set?: 'along' | 'upright';
  /** The streak's heart, where the element's palest tone is that of sand. */
  heart?: 'accent';
}

const LOOKS: Readonly<Record<ElementId, Look>> = {
  fire: { burst: 'fire_ring', bit: 'fire_tongue', size: 0.3, set: 'upright' },
  water: { burst: 'water_foam', bit: 'water_spray', size: 0.34 },
  nature: { burst: 'nat_ring', bit: 'nat_leaf', size: 0.32 },
  storm: { burst: 'storm_ring', bit: 'storm_bolt', size: 0.6, set: 'along' },
  earth: { burst: 'ear_dustring', bit: 'ear_rocks', size: 0.3, heart: 'accent' },
  // The ring of shadow would look like a second mane behind a dark fighter.
  shadow: { burst: 'twirl_02', pale: true, bit: 'sha_wisp', size: 0.4, set: 'upright' },
  ice: { burst: 'ice_burst', bit: 'ice_sparkle', size: 0.42 },
};
const BIT = { every: 0.08, life: 0.28, aside: 0.24, height: 0.12 } as const;

/** Seconds. The streak runs up to the fighter while it `lingers`. */
const NEW_AFTER = 0.3;
const LINGERS = 0.26;
const STREAK = { height: 2, width: 1.3, core: 0.7, drawn: 0.86, alpha: 0.88, longFrom: 1.8 } as const;
/** Thin lines beside the streak, from one share of the way to another. */
const LINES = [
  { aside: -0.44, from: 0.2, to: 0.95 },
  { aside: 0.44, from: 0, to: 0.7 },
] as const;
const LINE_WIDTH = 0.5;
const BURST = { from: 0.45, to: 0.95, life: 0.26, alpha: 0.95, paleAlpha: 0.5 } as const;
const PUFFS = { count: 3, size: 0.3, speed: 130, spread: 0.7, life: 0.3 } as const;
const FARTHEST = 500;
const SPRAY = 0xeaf8ff;

export class Dashes {
  private readonly skinsOn = projFxOn();
  private readonly dashes: Dash[] = [];

  constructor(private readonly vfx: VfxSystem) {}

  /** Every frame for every fighter in sight; (x, y) is where its body is drawn. */
  follow(fighter: Fighter, x: number, y: number, size: number, clock: number): void {
    const dash = this.dashes[fighter.idx];
    if (fighter.dashT > 0) this.move(fighter, dash, x, y, size, clock);
    const sinceSeen = dash ? clock - dash.seenAt : LINGERS;
    if (sinceSeen < LINGERS) this.streak(dash, typeKit(fighter.type), size, sinceSeen / LINGERS);
  }

  private move(
    fighter: Fighter,
    before: Dash | undefined,
    x: number,
    y: number,
    size: number,
    clock: number,
  ): void {
    const { idx, type, vx, vy } = fighter;
    const dash = before ?? {
      fromX: 0,
      fromY: 0,
      toX: 0,
      toY: 0,
      seenAt: Number.NEGATIVE_INFINITY,
      droppedAt: 0,
    };
    this.dashes[idx] = dash;
    const kit = typeKit(type);
    if (clock - dash.seenAt > NEW_AFTER || Math.hypot(x - dash.fromX, y - dash.fromY) > FARTHEST) {
      dash.fromX = x;
      dash.fromY = y;
      dash.droppedAt = clock;
      this.pushOff(kit, x, y, size, Math.atan2(vy, vx));
    }
    dash.toX = x;
    dash.toY = y;
    dash.seenAt = clock;
    if (clock - dash.droppedAt < BIT.every || reduceMotionOn()) return;
    dash.droppedAt = clock;
    this.drop(fighter, kit, x, y, size, Math.atan2(vy, vx));
  }

  private pushOff(kit: ElementKit, x: number, y: number, size: number, heading: number): void {
    const { vfx } = this;
    const { burst, pale } = lookOf(kit);
    vfx
      .sprite(burst, x, y, STREAK.height)
      .flat()
      .solid()
      .life(BURST.life)
      .size(BURST.from * size, BURST.to * size)
      .tint(pale ? kit.hot : WHITE)
      .alpha(pale ? BURST.paleAlpha : BURST.alpha)
      .tumble()
      .go();
    // A pale wisp goes without dust, which would fill it again.
    if (pale || reduceMotionOn()) return;
    const raised = vfx.state && inWater(vfx.state, x, y) ? SPRAY : vfx.ground.raised;
    for (let left = vfx.count(PUFFS.count); left > 0; left--)
      vfx
        .sprite('smoke_05', x, y, 0.1 * size)
        .solid()
        .life(PUFFS.life * between(0.8, 1.2))
        .size(0.5 * PUFFS.size * size, PUFFS.size * size)
        .tint(raised)
        .alpha(0.8)
        .toward(heading + Math.PI + between(-PUFFS.spread, PUFFS.spread), between(0.5, 1) * PUFFS.speed)
        .rise(30)
        .drag(3)
        .tumble()
        .go();
  }

  private drop(fighter: Fighter, kit: ElementKit, x: number, y: number, size: number, heading: number): void {
    if (this.skinsOn && signaturePuff(this.vfx, fighter, size, heading)) return;
    const { bit, size: share, set } = lookOf(kit);
    const brush = this.vfx
      .sprite(bit, x, y, BIT.height * size)
      .solid()
      .away(heading, -0.3 * size)
      .away(heading + ACROSS, between(-BIT.aside, BIT.aside) * size)
      .life(BIT.life)
      .size(share * size, 0.5 * share * size)
      .alpha(0.95);
    if (set === 'along') brush.point(heading - ACROSS);
    else if (!set) brush.tumble(3);
    brush.go();
  }

  /** `gone` is the share of the way that it has already run up after the fighter. */
  private streak({ fromX, fromY, toX, toY }: Dash, kit: ElementKit, size: number, gone: number): void {
    const heading = Math.atan2(toY - fromY, toX - fromX);
    const length = Math.hypot(toX - fromX, toY - fromY);
    const tail = gone * gone * length;
    const shown = length - tail;
    if (shown < 0.3 * size) return;
    // Slim until it is long: a stump would look like a part of the fighter.
    const thin = (1 - 0.6 * gone) * Math.min(1, shown / (STREAK.longFrom * size));
    // A drop: its point lies where the fighter came from, its round end under the body.
    const back = heading + Math.PI;
    this.stroke('flame_05', toX, toY, back, 0, shown, STREAK.width * size * thin, kit.mid);
    this.stroke(
      'flame_05',
      toX,
      toY,
      back,
      0,
      0.8 * shown,
      STREAK.core * size * thin,
      kit[lookOf(kit).heart ?? 'hot'],
    );
    // Beside a short streak they would be scratches on the ground.
    if (shown < STREAK.longFrom * size) return;
    for (const { aside, from, to } of LINES) {
      const x = toX + Math.cos(heading + ACROSS) * aside * size;
      const y = toY + Math.sin(heading + ACROSS) * aside * size;
      this.stroke('trace_01', x, y, back, from * shown, to * shown, LINE_WIDTH * size * thin, kit.hot);
    }
  }

  /** Along a heading on the ground, from one distance to another. */
  private stroke(
    sprite: SpriteName,
    x: number,
    y: number,
    heading: number,
    from: number,
    to: number,
    width: number,
    color: Color,
  ): void {
    this.vfx
      .sprite(sprite, x, y, STREAK.height)
      .away(heading, (from + to) / 2)
      .flat()
      .size(width)
      .stretch((to - from) / STREAK.drawn / width)
      .tint(color)
      .alpha(STREAK.alpha)
      .point(heading)
      .go();
  }
}

function lookOf({ id }: ElementKit): Look {
  return own(LOOKS, id) ?? LOOKS.fire;
}
