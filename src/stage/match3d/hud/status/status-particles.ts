// The small things that rise, drip and circle on a fighter with a status. Called on a fixed beat, not every frame.
import { SHARDS } from '../../../../game/rules/combat';
import type { Fighter } from '../../../../game/sim';
import type { SpriteName, VfxSystem } from '../../effects';
import { between, plusMinus, random } from '../../effects/chance';
import type { Brush } from '../../effects/particles/brush';

/** Fire burns at the feet and behind the back, in a few small flames: face, outline and ring stay in sight. */
const FLAMES = { perBeat: 0.55, aside: 0.62, behind: [0.2, 0.5], height: [4, 16], size: [26, 12] } as const;

/** Chances on each beat. */
const VENOM = { bubbles: 0.35, wisps: 0.08 } as const;

/** A fighter as it is drawn. */
export interface Body {
  x: number;
  y: number;
  /** Of the dome around it, and the height of that dome's centre. */
  radius: number;
  middle: number;
  /** For marks on the floor and over the head. */
  markRadius: number;
  head: number;
}

export function emitAilments(vfx: VfxSystem, fighter: Fighter, body: Body, clock: number): void {
  if (fighter.burnT > 0) flames(vfx, body);
  if (fighter.poisonedT > 0) poisonBubbles(vfx, body);
  if (fighter.wetT > 0) drip(vfx, body);
  if (fighter.slowT > 0) slowRipple(vfx, body);
  if (fighter.invisibleT > 0) shimmer(vfx, body);
  if (fighter.frozenT > 0) iceShard(vfx, body);
  if (fighter.damageReductionT > 0) armourChip(vfx, body);
  if (fighter.shield > 0 || fighter.invincibleT > 0) shieldSparks(vfx, fighter, body, clock);
}

export function emitSigns(vfx: VfxSystem, fighter: Fighter, body: Body, clock: number): void {
  if (fighter.dizzyT > 0) dizzyStars(vfx, body, clock);
  if (fighter.blindT > 0) blindSpot(vfx, body);
  if (fighter.buffT > 0) buffSpark(vfx, body);
  if (fighter.shards >= SHARDS.ABILITY_AT) shardGlint(vfx, body);
}

function flames(vfx: VfxSystem, { x, y, radius }: Body): void {
  const { perBeat, aside, behind, height, size } = FLAMES;
  if (random() > perBeat) return;
  vfx
    .sprite('fire_tongue', x + plusMinus(aside * radius), y - between(...behind) * radius, between(...height))
    .solid()
    .life(0.5)
    .size(...size)
    .stretch(1.3)
    .rise(70)
    .drag(0.5)
    .go();
}

/** A few bubbles and a wisp rise beside the body: badge and outline say the rest. */
function poisonBubbles(vfx: VfxSystem, body: Body): void {
  if (random() < VENOM.bubbles)
    besideBody(vfx, body, 'circle_03')
      .rise(45)
      .life(0.7)
      .size(5, 11)
      .tint(0x9aff60, 0x3fa02c)
      .alpha(0.9)
      .go();
  if (random() < VENOM.wisps)
    besideBody(vfx, body, 'smoke_05')
      .solid()
      .rise(30)
      .life(0.6)
      .size(11, 17)
      .tint(0x7fd24e)
      .alpha(0.5)
      .tumble()
      .go();
}

function drip(vfx: VfxSystem, body: Body): void {
  onBody(vfx, body, 'circle_05')
    .height(1.8 * body.middle)
    .rise(-30, 500)
    .life(0.55)
    .size(9, 5)
    .tint(0xbfe6ff, 0x3a8ad0)
    .alpha(0.9)
    .go();
}

function slowRipple(vfx: VfxSystem, { x, y, radius }: Body): void {
  if (random() < 0.6)
    vfx
      .sprite('circle_03', x, y, 3)
      .jitter(0.4 * radius)
      .flat()
      .life(0.6)
      .size(0.6 * radius, 1.6 * radius)
      .tint(0x8aa0ff)
      .alpha(0.5)
      .go();
}

function shimmer(vfx: VfxSystem, body: Body): void {
  if (random() < 0.4)
    onBody(vfx, body, 'spark_05').rise(30).life(0.6).size(12, 3).tint(0xb090ff, 0x402080).tumble().go();
}

function iceShard(vfx: VfxSystem, body: Body): void {
  onBody(vfx, body, 'star_06')
    .rise(20)
    .life(0.6)
    .size(16, 4)
    .tint(0xe8f8ff, 0x9fd8ff)
    .alpha(0.95)
    .tumble()
    .spin(3)
    .go();
}

function armourChip(vfx: VfxSystem, body: Body): void {
  if (random() < 0.5)
    onBody(vfx, body, 'star_06')
      .rise(20)
      .drift(15)
      .life(0.8)
      .size(11, 5)
      .tint(0xe6e2de, 0xa8a29e)
      .alpha(0.9)
      .tumble()
      .spin(5)
      .go();
}

function shieldSparks(vfx: VfxSystem, fighter: Fighter, body: Body, clock: number): void {
  const tint = fighter.invincibleT > 0 ? 0xbbf7d0 : 0xfde68a;
  if (random() < 0.6)
    onBody(vfx, body, 'star_04')
      .rise(between(70, 120))
      .life(0.8)
      .size(12, 4)
      .tint(tint, 0xffffff)
      .alpha(0.95)
      .tumble()
      .go();
  vfx
    .sprite('spark_05', body.x, body.y, body.middle)
    .away(9 * clock + fighter.idx, body.radius)
    .life(0.3)
    .size(14, 5)
    .tint(0xfff0a0)
    .alpha(0.95)
    .go();
}

function dizzyStars(vfx: VfxSystem, { x, y, markRadius, head }: Body, clock: number): void {
  for (let star = 0; star < 3; star++) {
    const angle = 5.2 * clock + 2.094 * star;
    const starX = x + 0.6 * markRadius * Math.cos(angle);
    const starY = y + 0.25 * markRadius * Math.sin(angle);
    vfx.sprite('star_04', starX, starY, head).life(0.16).size(16, 12).tint(0xfde68a).turn(angle).go();
  }
}

function blindSpot(vfx: VfxSystem, { x, y, head }: Body): void {
  vfx.sprite('circle_05', x, y, head).life(0.16).size(22).tint(0x9ca3af).alpha(0.9).go();
}

function buffSpark(vfx: VfxSystem, body: Body): void {
  if (random() < 0.5)
    upToHead(vfx, body, 'spark_05').rise(70).life(0.5).size(12, 3).tint(0xfbbf24).tumble().go();
}

function shardGlint(vfx: VfxSystem, body: Body): void {
  if (random() < 0.4)
    upToHead(vfx, body, 'star_04').rise(40).life(0.6).size(11, 3).tint(0xc084fc).alpha(0.95).tumble().go();
}

/** Begins a sprite anywhere within the dome. */
function onBody(vfx: VfxSystem, { x, y, radius, middle }: Body, sprite: SpriteName): Brush {
  return vfx.sprite(
    sprite,
    x + plusMinus(0.7 * radius),
    y + plusMinus(0.4 * radius),
    between(8, 8 + 1.6 * middle),
  );
}

/** Begins a sprite to the left or right of the body, off the ground. */
function besideBody(vfx: VfxSystem, { x, y, radius, middle }: Body, sprite: SpriteName): Brush {
  const side = random() < 0.5 ? -1 : 1;
  return vfx.sprite(sprite, x + side * between(0.75, 1) * radius, y, between(0.7, 1.5) * middle);
}

/** Begins a sprite anywhere between the floor mark and the head. */
function upToHead(vfx: VfxSystem, { x, y, markRadius, head }: Body, sprite: SpriteName): Brush {
  return vfx.sprite(
    sprite,
    x + plusMinus(0.75 * markRadius),
    y + plusMinus(0.3 * markRadius),
    between(8, 8 + head),
  );
}
