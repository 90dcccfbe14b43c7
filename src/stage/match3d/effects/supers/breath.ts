// The two cone supers, which follow their owner's aim. They emit by the frame.
import type { ConeEffect, Fighter } from '../../../../game/sim';
import { between, plusMinus, random } from '../chance';
import type { EffectTools } from '../effect-tools';
import { type ElementKit, WHITE } from '../kits';

export function poisonMist(
  vfx: EffectTools,
  { half, coneLen }: ConeEffect,
  { x, y, aim }: Fighter,
  kit: ElementKit,
): void {
  // Called per frame, so the amount of mist follows the frame rate.
  for (let left = vfx.count(3); left > 0; left--) {
    const angle = aim + plusMinus(0.85 * half);
    // Life is the cone's length over this speed, so slow and fast puffs fade at about the same
    // distance: for a length of 280, 140 lives 2 seconds and 280 lives 1. Changing one without the
    // other would break the match with the cone.
    const speed = between(140, 340);
    vfx
      .sprite('smoke_05', x, y, 22)
      .solid()
      .away(angle, 30)
      .life(coneLen / speed)
      .size(16, 56)
      .tint(kit.mid, kit.dark)
      .alpha(0.5)
      .toward(angle, speed)
      .rise(between(10, 40))
      .drag(0.5)
      .tumble(1)
      .go();
  }
  // Rolled once per call and not scaled by `vfx.count`: about 18 a second at 60 frames.
  if (random() < 0.3)
    vfx
      .sprite('star_04', x, y, between(20, 60))
      .away(aim + plusMinus(half), between(60, coneLen))
      .life(0.8)
      .size(14, 3)
      .tint(kit.hot, kit.accent)
      .rise(40)
      .tumble()
      .go();
}

export function fireBreath(
  vfx: EffectTools,
  { half, coneLen }: ConeEffect,
  owner: Fighter,
  kit: ElementKit,
): void {
  const { x, y, aim } = owner;
  for (let left = vfx.count(4); left > 0; left--) {
    // Headings keep to 85% of the half angle, which leaves room at the edges for flames that grow
    // as they fly.
    const angle = aim + plusMinus(0.85 * half);
    const speed = between(260, 520);
    vfx
      .sprite('fire_burst', x, y, 28)
      .away(angle, 24)
      .life(coneLen / speed)
      .size(16, 56)
      .tint(WHITE, kit.accent)
      .alpha(0.9)
      .toward(angle, speed)
      .rise(between(20, 60))
      .drag(0.4)
      .tumble(1.5)
      .go();
  }
  // Outside the loop, so the chances in there are rolled once a frame, not once a flame.
  sparksAndSoot(vfx, half, owner, kit);
}

function sparksAndSoot(vfx: EffectTools, half: number, { x, y, aim }: Fighter, kit: ElementKit): void {
  // Sparks use the full half angle and a fixed life, so their reach does not depend on the cone's
  // length.
  if (random() < 0.5) {
    const angle = aim + plusMinus(half);
    vfx
      .sprite('spark_05', x, y, 30)
      .away(angle, 30)
      .life(0.6)
      .size(9, 2)
      .tint(kit.hot, kit.mid)
      .toward(angle, between(300, 600))
      .rise(between(60, 140), 120)
      .drag(0.6)
      .tumble()
      .go();
  }
  // Soot starts 120 ahead on the aim itself and only rises from there.
  if (random() < 0.12)
    vfx
      .sprite('smoke_05', x, y, 40)
      .solid()
      .away(aim, 120)
      .life(1)
      .size(50, 110)
      .tint(kit.smoke)
      .alpha(0.3)
      .rise(60)
      .tumble()
      .go();
}
