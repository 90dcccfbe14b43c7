// What a zone's emitter is given in every frame, and the two words that all emitters share.
import type { ZoneEffect } from '../../../../game/sim';
import { anyAngle, roundByChance, withinDisc } from '../chance';
import type { EffectTools } from '../effect-tools';
import type { ElementKit } from '../kits';
import type { Brush } from '../particles/brush';
import type { SpriteName } from '../particles/sprites';

export interface ZoneTick {
  vfx: EffectTools;
  zone: ZoneEffect;
  kit: ElementKit;
  dt: number;
  radius: number;
}

/** How many sprites at this rate fall into the frame. */
export function due({ dt }: ZoneTick, perSecond: number): number {
  return roundByChance(perSecond * dt);
}

/** Anywhere within this share of the radius. */
export function over({ vfx, zone, radius }: ZoneTick, sprite: SpriteName, share: number, z: number): Brush {
  return vfx.sprite(sprite, zone.x, zone.y, z).away(anyAngle(), withinDisc(share * radius));
}
