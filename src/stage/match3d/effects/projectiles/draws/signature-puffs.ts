// What the nature and shadow species leave behind when they dash.
import { own } from '../../../../../game/core/own';
import type { SpeciesId } from '../../../../../game/rules/creatures';
import type { Fighter } from '../../../../../game/sim';
import { between } from '../../chance';
import type { SpriteName } from '../../particles/sprites';
import type { VfxSystem } from '../../vfx-system';
import { SIGNATURE_PALETTE as PALETTE } from './signature-palette';

/**
 * One species' dash puff: a round body, a wider faint rim around it, and one or two bits that fly
 * off behind.
 */
interface Puff {
  body: number;
  rim: number;
  /** The body is light rather than matter. */
  shines?: boolean;
  /**
   * Drawn solid only for smoke_05 and dirt_01. Another sprite that should look like matter has to
   * be added to that test in signaturePuff.
   */
  bit: SpriteName;
  /**
   * Where the bits start before they turn to the body colour; the rim colour stands in when it is
   * left out.
   */
  bitColor?: number;
}

/**
 * Partial on purpose: a species without an entry makes signaturePuff return false and draw
 * nothing, which tells the caller that no puff was made.
 */
const SIGNATURE_PUFFS: Readonly<Partial<Record<SpeciesId, Puff>>> = {
  thornstag: { body: PALETTE.bark, rim: PALETTE.moss, bit: 'dirt_01' },
  leafmantis: { body: PALETTE.leaf, rim: PALETTE.blade, shines: true, bit: 'slash_01' },
  briarblade: { body: PALETTE.brambleDark, rim: PALETTE.bramble, bit: 'trace_06' },
  thornwolf: { body: PALETTE.bark, rim: PALETTE.claw, bit: 'trace_06' },
  briarwing: { body: PALETTE.leaf, rim: PALETTE.feather, shines: true, bit: 'slash_01' },
  nightraven: { body: PALETTE.night, rim: PALETTE.nightRim, bit: 'trace_04' },
  shadowpanther: { body: PALETTE.panther, rim: PALETTE.pantherRim, bit: 'smoke_05', bitColor: PALETTE.pink },
  ashpanther: { body: PALETTE.ash, rim: PALETTE.ashRim, bit: 'spark_05', bitColor: PALETTE.ember },
  mistviper: { body: PALETTE.mist, rim: PALETTE.venom, shines: true, bit: 'circle_05' },
  thornraven: { body: PALETTE.quillDark, rim: PALETTE.quill, bit: 'trace_06' },
  voidwyrm: { body: PALETTE.voidCore, rim: PALETTE.voidRing, bit: 'sha_ring' },
  gravemoth: { body: PALETTE.paleBone, rim: PALETTE.graveRim, bit: 'circle_05' },
  emberveil: { body: PALETTE.veil, rim: PALETTE.veilHot, shines: true, bit: 'circle_03' },
  phantomfang: { body: PALETTE.fang, rim: PALETTE.fangRim, shines: true, bit: 'trace_04' },
  voidgale: { body: PALETTE.gale, rim: PALETTE.galeHot, shines: true, bit: 'twirl_01' },
};

/** False for a species without a puff of its own. */
export function signaturePuff(
  vfx: VfxSystem,
  { sp, x, y, stage }: Pick<Fighter, 'sp' | 'x' | 'y' | 'stage'>,
  size: number,
  heading: number,
): boolean {
  const puff = own(SIGNATURE_PUFFS, sp);
  if (!puff) return false;
  const { body, rim, shines, bit, bitColor = rim } = puff;
  // A shining body is drawn unsolid and at a lower alpha, 0.55 against 0.8. Either kind shrinks
  // from 0.7 to 0.3 of the given size.
  vfx
    .sprite('circle_05', x, y, 0.3 * size)
    .solid(!shines)
    .life(0.34)
    .size(0.7 * size, 0.3 * size)
    .tint(body)
    .alpha(shines ? 0.55 : 0.8)
    .go();
  // Starts at 0.9 of the size against the body's 0.7, so it shows as an edge around it. It is
  // never solid and ends slightly sooner than the body.
  vfx
    .sprite('circle_05', x, y, 0.3 * size)
    .life(0.3)
    .size(0.9 * size, 0.4 * size)
    .tint(rim)
    .alpha(0.35)
    .go();
  // One bit at stage 0, two from stage 1 up. The negative speed sends them against the heading,
  // while rise lifts them and drag slows them.
  for (let left = stage >= 1 ? 2 : 1; left > 0; left--)
    vfx
      .sprite(bit, x, y, between(14, 54))
      .solid(bit === 'smoke_05' || bit === 'dirt_01')
      .jitter(15)
      .life(0.5)
      .size(0.4 * size, 0.2 * size)
      .tint(bitColor, body)
      .alpha(0.9)
      .toward(heading, -90)
      .rise(20)
      .drag(2)
      .tumble()
      .spin(6)
      .go();
  return true;
}
