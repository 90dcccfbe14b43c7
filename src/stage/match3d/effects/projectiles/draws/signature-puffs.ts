// What the nature and shadow species leave behind when they dash.
import { own } from '../../../../../game/core/own';
import type { SpeciesId } from '../../../../../game/rules/creatures';
import { between } from '../../chance';
import type { SpriteName } from '../../particles/sprites';
import type { VfxSystem } from '../../vfx-system';
import { SIGNATURE_PALETTE as P } from './signature-palette';

interface Puff {
  body: number;
  rim: number;
  /** The body is light rather than matter. */
  shines?: boolean;
  bit: SpriteName;
  bitColor?: number;
}

const SIGNATURE_PUFFS: Readonly<Partial<Record<SpeciesId, Puff>>> = {
  thornstag: { body: P.bark, rim: P.moss, bit: 'dirt_01' },
  leafmantis: { body: P.leaf, rim: P.blade, shines: true, bit: 'slash_01' },
  briarblade: { body: P.brambleDk, rim: P.bramble, bit: 'trace_06' },
  thornwolf: { body: P.bark, rim: P.claw, bit: 'trace_06' },
  briarwing: { body: P.leaf, rim: P.feather, shines: true, bit: 'slash_01' },
  nightraven: { body: P.night, rim: P.nightRim, bit: 'trace_04' },
  shadowpanther: { body: P.panther, rim: P.pantherRim, bit: 'smoke_05', bitColor: P.pink },
  ashpanther: { body: P.ash, rim: P.ashRim, bit: 'spark_05', bitColor: P.ember },
  mistviper: { body: P.mist, rim: P.venom, shines: true, bit: 'circle_05' },
  thornraven: { body: P.quillDk, rim: P.quill, bit: 'trace_06' },
  voidwyrm: { body: P.voidCore, rim: P.voidRing, bit: 'sha_ring' },
  gravemoth: { body: P.bone2, rim: P.graveRim, bit: 'circle_05' },
  emberveil: { body: P.veil, rim: P.veilHot, shines: true, bit: 'circle_03' },
  phantomfang: { body: P.fang, rim: P.fangRim, shines: true, bit: 'trace_04' },
  voidgale: { body: P.gale, rim: P.galeHot, shines: true, bit: 'twirl_01' },
};

/** False for a species without a puff of its own. */
export function signaturePuff(
  v: VfxSystem,
  species: string,
  x: number,
  y: number,
  size: number,
  angle: number,
  stage: number,
): boolean {
  const puff = own(SIGNATURE_PUFFS, species);
  if (!puff) return false;
  const { body, rim, shines, bit, bitColor = rim } = puff;
  v.sprite('circle_05', x, y, 0.3 * size)
    .solid(!shines)
    .life(0.34)
    .size(0.7 * size, 0.3 * size)
    .tint(body)
    .alpha(shines ? 0.55 : 0.8)
    .go();
  v.sprite('circle_01', x, y, 0.3 * size)
    .life(0.3)
    .size(0.9 * size, 0.4 * size)
    .tint(rim)
    .alpha(0.35)
    .go();
  for (let left = stage >= 1 ? 2 : 1; left > 0; left--)
    v.sprite(bit, x, y, between(14, 54))
      .solid(bit === 'smoke_05' || bit === 'dirt_01')
      .jitter(15)
      .life(0.5)
      .size(0.4 * size, 0.2 * size)
      .tint(bitColor, body)
      .alpha(0.9)
      .toward(angle, -90)
      .rise(20)
      .drag(2)
      .tumble()
      .spin(6)
      .go();
  return true;
}
