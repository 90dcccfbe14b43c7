// The rim that lifts a fighter off the ground, in the style the player chose.
// The adaptive style shows it only as much as creature and ground are alike: light on dark ground, dark on light.
import { Color } from 'three';
import type { CreatureActor } from '../../kit3d/actor/creature-actor';
import { SPRITE_EDGE } from '../../kit3d/billboard';
import { darkOnDark, darkRimOn, type OutlineMode, rimNeed } from '../../kit3d/ground-luma';
import { rateFromPerSecond, smoothK } from '../../kit3d/rates';
import { readSepOn } from '../../kit3d/switches';
import type { SpriteBody } from './sprite-body';
import type { FighterSide } from './types';

const SPRITE_EDGES = {
  classic: SPRITE_EDGE.plain,
  dark: SPRITE_EDGE.dark,
  adaptive: SPRITE_EDGE.adaptive,
  glow: SPRITE_EDGE.none,
  off: SPRITE_EDGE.none,
};
const WHITE = new Color(1, 1, 1);
const DARK_RIM = { color: new Color(0.3, 0.3, 0.3), strength: -0.8 };
const PALE_RIM = new Color(0.78, 0.82, 1);
/** Round models show much of themselves at a grazing angle; a full light rim turns them milky. */
const LIGHT_RIM_GAIN = 0.55;
const NEED_RATE = rateFromPerSecond(6);

export class Outline {
  private readonly softColor: Color;
  private readonly mildColor: Color;
  private readonly baseStrength: number;
  private readonly separate = readSepOn();
  private need = 1;

  /** `spriteRim` is the species' own rim strength, when it has one. */
  constructor(
    typeColor: number,
    private readonly side: FighterSide,
    private readonly spriteRim: number | undefined,
  ) {
    this.softColor = new Color(typeColor).lerp(WHITE, 0.55);
    this.mildColor = new Color(typeColor).lerp(WHITE, 0.2);
    this.baseStrength = side === 'foe' ? 0.8 : 0.95;
  }

  apply(
    mode: OutlineMode,
    groundLuma: number,
    sprite: SpriteBody,
    actor: CreatureActor | undefined,
    dt: number,
  ): void {
    const { need, pol } = rimNeed(sprite.luma, groundLuma);
    const pale = darkOnDark(sprite.luma, groundLuma) && darkRimOn();
    this.need += (need - this.need) * smoothK(NEED_RATE, dt);
    if (pale) this.need += (1 - this.need) * smoothK(NEED_RATE, dt);
    this.outlineSprite(sprite, mode, pol);
    if (actor) this.outlineModel(actor, mode, pol > 0.5, pale);
  }

  private outlineSprite({ material: { uniforms } }: SpriteBody, mode: OutlineMode, polarity: number): void {
    const adaptive = mode === 'adaptive';
    const marked = this.side === 'me' && (adaptive || mode === 'dark');
    const strength = this.spriteRim ?? (marked ? 0.85 : 0);
    const { r, g, b } = adaptive ? this.mildColor : this.softColor;
    uniforms.uRimMode.value = SPRITE_EDGES[mode];
    uniforms.uRim.value.set(r, g, b, adaptive ? strength * 0.7 : strength);
    uniforms.uRimAdapt.value.set(this.need, polarity);
  }

  private outlineModel(actor: CreatureActor, mode: OutlineMode, darkGround: boolean, pale: boolean): void {
    if (mode === 'classic') actor.setRim(this.softColor, this.lightStrength(1));
    else if (mode === 'dark') actor.setRim(DARK_RIM.color, DARK_RIM.strength);
    else if (mode !== 'adaptive') actor.setRim(this.softColor, 0);
    else if (pale) actor.setRim(PALE_RIM, this.lightStrength(0.95 * this.need));
    else if (darkGround) actor.setRim(this.mildColor, this.lightStrength(0.55 * this.need));
    else actor.setRim(DARK_RIM.color, DARK_RIM.strength * this.need);
  }

  private lightStrength(share: number): number {
    const boost = this.side === 'me' ? 1.35 : 1.2;
    return LIGHT_RIM_GAIN * this.baseStrength * (this.separate ? boost : share);
  }
}
