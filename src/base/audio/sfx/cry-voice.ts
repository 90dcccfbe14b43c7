// A species' own voice: its element picks three recordings, its family picks one of them, and a hash of
// its id colours that. Later stages sound lower and darker.

import { clamp } from '../../../game/core/numbers';
import { hashText } from '../../../game/core/rng';
import { type ElementId, isElementId, type SpeciesId } from '../../../game/rules/creatures';
import { CRY_KINDS, type CryKind } from './manifest';

/**
 * Works out how a species sounds, as plain numbers that the cry player turns into a sample, a
 * playback rate and filters. Type, kind and stage are first brought to known values; then four
 * bytes of one hash set pitch, peak gain, peak frequency and brightness independently of each
 * other. Nothing is kept between calls.
 */
export interface CryVoice {
  key: string;
  family: number;
  type: ElementId;
  kind: CryKind;
  stage: number;
  rate: number;
  /** Low-pass cut-off at the start and at the end, in Hz. */
  lp: number;
  /**
   * Equals lp except for a knock-out, where the cut-off ends at 35 percent of it.
   */
  lpEnd: number;
  /** Centre (Hz) and gain (dB) of a peaking filter. */
  peakF: number;
  peakG: number;
}

/**
 * The position of a list is the family number, so reordering the lists changes which recording
 * their species use.
 */
const FAMILIES: readonly (readonly SpeciesId[])[] = [
  [
    'blazelion',
    'magmabull',
    'lavabeast',
    'aquaserpent',
    'swampserpent',
    'torrentdrake',
    'briarwing',
    'galestrike',
    'celestdragon',
    'boulderawk',
    'rootkin',
    'mistviper',
    'voidwyrm',
    'frostbear',
  ],
  [
    'steamdrake',
    'ashblaze',
    'pyroclast',
    'embergecko',
    'krakling',
    'thornstag',
    'boltpyrax',
    'mudgolem',
    'gravemoss',
    'gravemoth',
    'voidgale',
    'emberveil',
  ],
  [
    'cinderfox',
    'scorchtalon',
    'tidewolf',
    'glacieraptor',
    'leafmantis',
    'briarblade',
    'thornwolf',
    'voltfox',
    'cryswolf',
    'voltstag',
    'sparkhorn',
    'shockglacer',
    'thundermane',
    'stonegolem',
    'irongrove',
    'nightraven',
    'shadowpanther',
    'ashpanther',
    'thornraven',
    'phantomfang',
  ],
];

const VOICE = {
  pitchOctaves: 0.5,
  lowerPerStage: 0.1,
  superRate: 0.97,
  slowest: 0.6,
  fastest: 1.4,
  brightHz: 9000,
  darkerPerStage: 0.12,
  knockOutDarkening: 0.35,
  lowestPeakHz: 700,
  peakOctaves: 1.5,
  peakRangeDb: 6,
};

export function cryVoice(sp: SpeciesId, givenType?: string, givenKind?: string, givenStage = 0): CryVoice {
  const type = elementOrFire(givenType);
  const kind = CRY_KINDS.find((known) => known === givenKind) ?? 'select';
  // A stage that is not a number becomes 0; 1.9 becomes 1, 7 becomes 2 and -3 becomes 0.
  const stage = clamp(Math.trunc(givenStage) || 0, 0, 2);
  const hash = hashStr(sp);
  const [pitch, presence, colour, brightness] = [0, 8, 16, 24].map((shift) => ((hash >>> shift) & 255) / 255);
  // A quarter octave either way: pitch 0 gives about 0.84 and pitch 1 about 1.19.
  const ownRate = 2 ** ((pitch - 0.5) * VOICE.pitchOctaves);
  const rate = ownRate * (1 - VOICE.lowerPerStage * stage) * (kind === 'super' ? VOICE.superRate : 1);
  // Stage 0 lies between 7650 and 10350 Hz, stage 2 between 5814 and 7866 Hz.
  const lp = VOICE.brightHz * (1 - VOICE.darkerPerStage * stage) * (0.85 + 0.3 * brightness);
  return {
    key: `cry_${type}_${kind}`,
    family: familyOf(sp, hash),
    type,
    kind,
    stage,
    rate: clamp(rate, VOICE.slowest, VOICE.fastest),
    lp,
    lpEnd: kind === 'ko' ? lp * VOICE.knockOutDarkening : lp,
    peakF: VOICE.lowestPeakHz * 2 ** (VOICE.peakOctaves * colour),
    peakG: (presence - 0.5) * VOICE.peakRangeDb,
  };
}

export function elementOrFire(type: unknown): ElementId {
  return isElementId(type) ? type : 'fire';
}

export function hashStr(given?: string | null): number {
  return hashText(given ?? '');
}

function familyOf(sp: SpeciesId, hash: number): number {
  const listed = FAMILIES.findIndex((family) => family.some((member) => member === sp));
  // An unlisted species still gets a fixed family: hash 100 shifted by 5 is 3, and 3 % 3 is family
  // 0. The unsigned shift keeps the index from going negative.
  return listed >= 0 ? listed : (hash >>> 5) % FAMILIES.length;
}
