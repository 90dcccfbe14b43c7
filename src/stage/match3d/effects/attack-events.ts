// The small moments of attacks and supers: a boomerang turning, a chain's hop, a mark cashed in, a zone bursting.
import { lerp, TAU } from '../../../game/core/numbers';
import type { AttackFx, DuelState, Fighter } from '../../../game/sim';
import { anyAngle, between } from './chance';
import { type ElementKit, elementPalette, type FxPalette, flatColor, typeKit } from './kits';
import { markRing, starGlint } from './motifs';
import { crowStrike } from './supers/crows';
import { herdStrike } from './supers/herd';
import type { VfxSystem } from './vfx-system';

/**
 * Turns one attack event into a short burst of rings, sprites, bolts and strands. The event's kind
 * picks a drawing function from a table; before that, the fighter, its holder and the colours are
 * looked up and gathered in one moment that every function receives. Nothing is kept here between
 * events: the pieces are handed to the effects system with their lifetimes.
 */
interface Moment {
  vfx: VfxSystem;
  event: AttackFx;
  x: number;
  y: number;
  kit: ElementKit;
  /** The colours of the marks. */
  palette: FxPalette;
  /** The fighter that it concerns, and who holds that one on a tether. */
  fighter: Fighter | undefined;
  holder: Fighter | undefined;
}

/** From the red edge to the heart. */
const FLAME_TAIL = {
  seconds: 0.22,
  layers: [
    [0xe02408, 130],
    [0xff9a1c, 80],
    [flatColor(0xfff0a0), 40],
  ],
} as const;

/**
 * Every layer gets the full number of puffs, so one bomb is a flash and 12 puffs, and a swap makes
 * two bombs.
 */
const SMOKE_BOMB = {
  flash: 260,
  flashColor: flatColor(0xffc98a),
  puffs: 6,
  size: 170,
  seconds: 0.55,
  /** The dark underside, and above it the light top. */
  layers: [
    { height: 6, color: 0x6a5e76, alpha: 0.5 },
    { height: 36, color: 0xece4ea, alpha: 0.5 },
  ],
} as const;

/**
 * Names without a body refer to functions further down, which are hoisted and so already exist
 * when this table is built.
 */
const FLOURISHES: Readonly<Partial<Record<AttackFx['k'], (moment: Moment) => void>>> = {
  zburst: ({ vfx, event, fighter }) => vfx.supers.zoneBurst(event, fighter),
  // Only these two species draw something; for others, or without a fighter, the event passes
  // unseen.
  mnclaw({ vfx, x, y, fighter }) {
    if (fighter?.sp === 'nightraven') crowStrike({ vfx, x, y, sender: fighter });
    else if (fighter?.sp === 'sparkhorn') herdStrike({ vfx, x, y, sender: fighter });
  },
  blink,
  bloom,
  chain,
  pz: rider,
  // Without a second point both bombs go off at the first.
  swapsmoke({ vfx, x, y, event: { x2 = x, y2 = y } }) {
    smokeBomb(vfx, x, y);
    smokeBomb(vfx, x2, y2);
  },
  boomTurn: (moment) => ping(moment, 46),
  catch: (moment) => ping(moment, 46),
  surgeReady: (moment) => ping(moment, 46),
  windup: (moment) => ping(moment, 70),
  heavy({ vfx, x, y, kit }) {
    vfx.ring(x, y, 12, 120, 0.35, kit.mid, 0.9);
    vfx.sprite('circle_03', x, y, 2).flat().life(0.4).size(20, 150).tint(kit.hot).alpha(0.8).go();
    vfx.dust(x, y, vfx.count(4), 0, 0, 70);
  },
  gore({ vfx, x, y, kit }) {
    for (let left = vfx.count(8); left > 0; left--)
      vfx
        .sprite('trace_04', x, y, 34)
        .life(0.35)
        .size(12, 4)
        .tint(kit.hot, kit.dark)
        .outward(320)
        .rise(between(80, 200), 500)
        .stretch(5)
        .drag(2.2)
        .go();
    vfx.ring(x, y, 8, 80, 0.3, kit.mid, 0.8);
  },
  blast({ vfx, x, y, kit }) {
    vfx.ring(x, y, 10, 110, 0.35, kit.mid, 0.9);
    vfx.dust(x, y, vfx.count(3), 0, 0, 60);
  },
  // Marks are coloured by the palette, which prefers the fighter's own type, and not by the kit,
  // which may follow the damage type.
  mark({ vfx, event, palette }) {
    markRing(vfx, event, { height: 30, size: 26, life: 0.4 }, palette);
    starGlint(vfx, event, 60, 16, palette);
  },
  markpop({ vfx, event, x, y, kit, palette }) {
    markRing(vfx, event, { height: 30, size: 60, life: 0.5 }, palette);
    starGlint(vfx, event, 50, 30, palette);
    vfx.ring(x, y, 8, 90, 0.35, kit.hot, 0.9);
  },
  // The bolt runs from the holder to the event. Without a holder it starts at the fighter, and
  // without a fighter it has no length.
  tether({ vfx, event, x, y, kit, palette, fighter, holder = fighter }) {
    vfx.boltsAdd.span(holder?.x ?? x, holder?.y ?? y, 36, x, y, 36).bolt(4, 10, kit.mid, 0.3);
    markRing(vfx, event, { height: 30, size: 24, life: 0.35 }, palette);
  },
  reflect({ vfx, event, palette }) {
    markRing(vfx, event, { height: 30, size: 34, life: 0.3 }, palette);
    starGlint(vfx, event, 40, 22, palette);
  },
  thorns({ vfx, x, y, kit }) {
    for (let left = vfx.count(6); left > 0; left--)
      vfx
        .sprite('trace_06', x, y, 30)
        .solid()
        .life(0.3)
        .size(12, 4)
        .tint(kit.hot, kit.dark)
        .outward(200)
        .rise(60)
        .stretch(4)
        .drag(3)
        .go();
  },
};

/** Kinds without a flourish draw nothing. */
export function playAtkFx(event: AttackFx, { fighters }: DuelState, vfx: VfxSystem): void {
  // A missing index becomes -1, which finds no fighter; index 0 is kept.
  const fighter: Fighter | undefined = fighters[event.idx ?? -1];
  // Blinks, blooms and events with a `zt` take the kit of the fighter's species. Others take the
  // damage type first and the fighter's type second.
  const ofASuper = event.k === 'blink' || event.k === 'bloom' || event.zt !== undefined;
  const kit = fighter && ofASuper ? vfx.supers.kitOf(fighter.sp) : typeKit(event.dtype ?? fighter?.type);
  // The other way round from the kit: the fighter's type comes first, then the damage type, then
  // fire. A fire hit on a fighter of another type thus has a fire kit but that fighter's palette.
  const palette = elementPalette(fighter?.type ?? event.dtype ?? 'fire');
  FLOURISHES[event.k]?.({
    vfx,
    event,
    x: event.x,
    y: event.y,
    kit,
    palette,
    fighter,
    holder: fighters[fighter?.tetherBy ?? -1],
  });
}

/**
 * A widening ring with sparks flying outward; callers vary only the radius.
 */
function ping({ vfx, x, y, kit }: Moment, radius: number): void {
  vfx.ring(x, y, 6, radius, 0.28, kit.hot, 0.8);
  for (let left = vfx.count(6); left > 0; left--)
    vfx.sprite('trace_04', x, y, 28).life(0.3).size(12, 2).tint(kit.hot).outward(160).stretch(4).drag(3).go();
}

function blink({ vfx, x, y, kit, event: { x2 = x, y2 = y } }: Moment): void {
  // A blink on the spot counts as length 1, which keeps the stretch above zero.
  const length = Math.hypot(x2 - x, y2 - y) || 1;
  // Shrinks from 80 to 10 where the fighter vanishes; the ring at the arrival grows instead.
  vfx.ring(x, y, 80, 10, 0.3, kit.mid, 0.8);
  if (kit.id === 'fire') {
    // The heading runs from the arrival back to the departure, so that the flame's point trails
    // behind.
    flameTail(vfx, (x + x2) / 2, (y + y2) / 2, Math.atan2(y - y2, x - x2), length);
    return;
  }
  vfx.ring(x2, y2, 10, 110, 0.4, kit.accent, 0.9);
  // Lies centred between the two points. Stretching by length / 46 cancels the starting size: 230
  // apart gives 5 times 46.
  vfx
    .sprite('trace_04', (x + x2) / 2, (y + y2) / 2, 3)
    .flat()
    .life(0.5)
    .size(46, 34)
    .tint(kit.accent, kit.mid)
    .alpha(0.95)
    .point(Math.atan2(y2 - y, x2 - x))
    .stretch(length / 46)
    .go();
  const puffs = vfx.count(12);
  // Runs to `puffs` inclusive, so both ends get a puff: a count of 12 gives 13. Those nearer the
  // arrival live longer, up to 0.55 against 0.35, so the trail clears from the departure onward.
  for (let puff = 0; puff <= puffs; puff++) {
    const share = puff / puffs;
    vfx
      .sprite('smoke_08', lerp(x, x2, share), lerp(y, y2, share), 30)
      .solid()
      .life(0.35 + 0.2 * share)
      .size(56, 10)
      .tint(kit.accent, kit.dark)
      .alpha(0.75)
      .tumble()
      .go();
  }
}

/** Its point is where the fighter left, its round end where it is now. */
function flameTail(vfx: VfxSystem, x: number, y: number, heading: number, length: number): void {
  // The widest and darkest layer is handed over first and the narrow bright one last. Dividing by
  // the width gives all three the same length: for 260, each is 286 long, stretched 2.2 times at
  // width 130 and 7.15 times at width 40.
  for (const [color, width] of FLAME_TAIL.layers)
    vfx
      .sprite('flame_05', x, y, 3)
      .flat()
      .solid()
      .life(FLAME_TAIL.seconds)
      .size(width, 0.8 * width)
      .stretch((1.1 * length) / width)
      .tint(color)
      .alpha(1, 1)
      .point(heading)
      .go();
}

/** Two fighters who change places are gone in a flash and a puff. */
function smokeBomb(vfx: VfxSystem, x: number, y: number): void {
  const { flash, flashColor, puffs, size, seconds, layers } = SMOKE_BOMB;
  vfx
    .sprite('star_08', x, y, 40)
    .life(0.16)
    .size(0.6 * flash, flash)
    .tint(flashColor)
    .go();
  // Both layers throw their puffs in the same six directions, 60 degrees apart; the random rise
  // and lifetime keep them from matching.
  for (const { height, color, alpha } of layers)
    for (let puff = 0; puff < puffs; puff++)
      vfx
        .sprite('smoke_02', x, y, height)
        .solid()
        .life(between(0.8, 1) * seconds)
        .size(0.5 * size, size)
        .tint(color)
        .alpha(alpha)
        .toward((puff / puffs) * TAU, 260)
        .rise(between(20, 90))
        .drag(3)
        .go();
}

/**
 * The stars start within 0.8 of the ring's final radius: 140 for the default 175.
 */
function bloom({ vfx, x, y, kit, event: { r: radius = 175 } }: Moment): void {
  vfx.ring(x, y, 10, radius, 0.7, kit.mid, 0.8);
  for (let left = vfx.count(16); left > 0; left--)
    vfx
      .sprite('star_04', x, y, 5)
      .away(anyAngle(), between(0, 0.8 * radius))
      .life(0.9)
      .size(18, 6)
      .tint(kit.hot, kit.mid)
      .alpha(0.9)
      .rise(between(80, 160))
      .tumble()
      .go();
}

/** A totem strikes from its top. */
function chain({
  vfx,
  x,
  y,
  kit,
  fighter,
  event: { x2 = fighter?.x ?? x, y2 = fighter?.y ?? y, zt },
}: Moment): void {
  // The side branch leaves from roughly the middle of the straight line between the ends, and goes
  // 60 in any direction.
  const share = between(0.45, 0.65);
  const forkX = lerp(x, x2, share);
  const forkY = lerp(y, y2, share);
  const angle = anyAngle();
  // A missing target falls back to the fighter's place and then to the event's own point. With a
  // `zt` the bolt starts at height 70 instead of 38.
  vfx.boltsAdd.span(x, y, zt === undefined ? 38 : 70, x2, y2, 32).bolt(7, 22, kit.mid, 0.2);
  vfx.boltsAdd
    .span(forkX, forkY, 36, forkX + 60 * Math.cos(angle), forkY + 60 * Math.sin(angle), 24)
    .bolt(4, 14, kit.mid, 0.16);
  vfx.sprite('spark_01', x2, y2, 34).life(0.18).size(70, 30).tint(kit.hot, kit.mid).tumble().go();
  vfx.sprite('flare_01', x, y, 40).life(0.14).size(50, 20).tint(kit.hot, kit.mid).alpha(0.9).go();
}

/** What a prismatic fighter's hit carries. */
function rider({ vfx, x, y, kit, event: { rk: riderKind } }: Moment): void {
  // A kind that is none of the three, or missing, gets a plain small ring.
  if (riderKind === 'flare') {
    vfx.ring(x, y, 10, 90, 0.4, kit.mid, 0.9);
    vfx.sprite('flare_01', x, y, 40).life(0.35).size(40, 140).tint(kit.hot, kit.mid).go();
  } else if (riderKind === 'soak') {
    vfx.ring(x, y, 10, 80, 0.4, kit.mid, 0.9);
    for (let left = vfx.count(8); left > 0; left--)
      vfx
        .sprite('circle_05', x, y, 20)
        .life(0.5)
        .size(9, 5)
        .tint(kit.hot, kit.mid)
        .outward(140)
        .rise(200, 800)
        .go();
  } else if (riderKind === 'snare') {
    // Closes inward from 40 to 8, as the strands do.
    vfx.ring(x, y, 40, 8, 0.4, kit.mid, 0.9);
    for (let quarter = 0; quarter < 4; quarter++) {
      // The four strands stand 28 out at quarter turns; adding half a turn makes each lean back to
      // the centre.
      const angle = (quarter * Math.PI) / 2;
      vfx.strandsSolid.sway({
        x: x + 28 * Math.cos(angle),
        y: y + 28 * Math.sin(angle),
        angle: angle + Math.PI,
        length: 30,
        height: 70,
        width: 7,
        life: 0.9,
        curl: 0.8,
        color: kit.mid,
      });
    }
  } else {
    vfx.ring(x, y, 10, 70, 0.3, kit.mid, 0.8);
  }
}
