// The small things that rise, drip and circle on a fighter with a status. Called on a fixed beat, not every frame.
import { SHARDS } from '../../../../game/rules/combat';
import type { Fighter } from '../../../../game/sim';
import type { SpriteName, VfxSystem } from '../../effects';
import { between, plusMinus, random } from '../../effects/chance';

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
  const { radius, middle } = body;
  const onBody = (sprite: SpriteName) =>
    vfx.sprite(
      sprite,
      body.x + plusMinus(0.7 * radius),
      body.y + plusMinus(0.4 * radius),
      between(8, 8 + 1.6 * middle),
    );

  if (fighter.burnT > 0) {
    onBody('flame_05')
      .rise(100)
      .life(0.5)
      .size(28, 8)
      .tint(0xffd070, 0xff3a10)
      .alpha(0.9)
      .stretch(1.8)
      .drag(0.5)
      .go();
    if (random() < 0.4)
      onBody('spark_05').rise(120).drift(20).life(0.7).size(8, 2).tint(0xffe090, 0xff5010).tumble().go();
    if (random() < 0.5)
      onBody('fire_tongue')
        .rise(90)
        .life(0.55)
        .size(30, 12)
        .tint(0xffffff, 0xff8a40)
        .alpha(0.9)
        .stretch(1.6)
        .drag(0.5)
        .go();
  }
  if (fighter.poisonedT > 0) {
    onBody('circle_03')
      .height(between(6, 6 + middle))
      .rise(55)
      .life(0.8)
      .size(7, 18)
      .tint(0x9aff60, 0x2a7a20)
      .alpha(0.9)
      .go();
    if (random() < 0.3)
      onBody('smoke_05')
        .height(1.6 * middle)
        .rise(20)
        .life(0.9)
        .size(36, 70)
        .tint(0x4a8a30)
        .alpha(0.28)
        .solid()
        .tumble()
        .go();
  }
  if (fighter.wetT > 0)
    onBody('circle_05')
      .height(1.8 * middle)
      .rise(-30, 500)
      .life(0.55)
      .size(9, 5)
      .tint(0xbfe6ff, 0x3a8ad0)
      .alpha(0.9)
      .go();
  if (fighter.slowT > 0 && random() < 0.6)
    vfx
      .sprite('circle_03', body.x, body.y, 3)
      .jitter(0.4 * radius)
      .flat()
      .life(0.6)
      .size(0.6 * radius, 1.6 * radius)
      .tint(0x8aa0ff)
      .alpha(0.5)
      .go();
  if (fighter.invisibleT > 0 && random() < 0.4)
    onBody('spark_05').rise(30).life(0.6).size(12, 3).tint(0xb090ff, 0x402080).tumble().go();
  if (fighter.frozenT > 0)
    onBody('star_06')
      .rise(20)
      .life(0.6)
      .size(16, 4)
      .tint(0xe8f8ff, 0x9fd8ff)
      .alpha(0.95)
      .tumble()
      .spin(3)
      .go();
  if (fighter.damageReductionT > 0 && random() < 0.5)
    onBody('star_06')
      .rise(20)
      .drift(15)
      .life(0.8)
      .size(11, 5)
      .tint(0xe6e2de, 0xa8a29e)
      .alpha(0.9)
      .tumble()
      .spin(5)
      .go();
  if (fighter.shield > 0 || fighter.invincibleT > 0) {
    const tint = fighter.invincibleT > 0 ? 0xbbf7d0 : 0xfde68a;
    if (random() < 0.6)
      onBody('star_04')
        .rise(between(70, 120))
        .life(0.8)
        .size(12, 4)
        .tint(tint, 0xffffff)
        .alpha(0.95)
        .tumble()
        .go();
    vfx
      .sprite('spark_05', body.x, body.y, middle)
      .away(9 * clock + fighter.idx, radius)
      .life(0.3)
      .size(14, 5)
      .tint(0xfff0a0)
      .alpha(0.95)
      .go();
  }
}

export function emitSigns(
  vfx: VfxSystem,
  fighter: Fighter,
  { x, y, markRadius, head }: Body,
  clock: number,
): void {
  const mote = (sprite: SpriteName) =>
    vfx.sprite(
      sprite,
      x + plusMinus(0.75 * markRadius),
      y + plusMinus(0.3 * markRadius),
      between(8, 8 + head),
    );
  if (fighter.dizzyT > 0) {
    for (let star = 0; star < 3; star++) {
      const angle = 5.2 * clock + 2.094 * star;
      vfx
        .sprite(
          'star_04',
          x + 0.6 * markRadius * Math.cos(angle),
          y + 0.25 * markRadius * Math.sin(angle),
          head,
        )
        .life(0.16)
        .size(16, 12)
        .tint(0xfde68a)
        .turn(angle)
        .go();
    }
  }
  if (fighter.blindT > 0)
    vfx.sprite('circle_05', x, y, head).life(0.16).size(22).tint(0x9ca3af).alpha(0.9).go();
  if (fighter.buffT > 0 && random() < 0.5)
    mote('spark_05').rise(70).life(0.5).size(12, 3).tint(0xfbbf24).tumble().go();
  if (fighter.shards >= SHARDS.ABILITY_AT && random() < 0.4)
    mote('star_04').rise(40).life(0.6).size(11, 3).tint(0xc084fc).alpha(0.95).tumble().go();
}
