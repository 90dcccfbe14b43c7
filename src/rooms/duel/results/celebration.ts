// What the end of a match feels like. A pulse, a pause in the music, and confetti for the podium.

import { nativeBridge } from '../../../base/platform/native-bridge';
import { S } from '../../../base/save';
import { haptic, isLowQuality, reducedMotion } from '../../../base/ui/feel';
import { confetti, PARTY_COLOURS } from '../../../base/ui/feel/confetti';
import { MV } from '../../../game/core/registry';

const PALETTES = [
  PARTY_COLOURS,
  ['#e8eef5', '#cdd8e4', '#aebccd', '#ffffff', '#9fb1c4'],
  ['#e8a06a', '#cd7f4b', '#b5703f', '#ffd9a8', '#a35f33'],
];
const SHOWERS = { first: { count: 170, ms: 3000 }, podium: { count: 120, ms: 2400 } };
const WARNED = { fromPlace: 4, lastPlaces: 2 };

/** The music stays held until whoever leaves the results ends the hold. Returns what ends the shower early. */
export function celebrate(place: number, total = 10): (() => void) | undefined {
  const twoSided = total <= 2;
  const celebrated = place <= (twoSided ? 1 : PALETTES.length);
  if (celebrated) haptic('success');
  else if (twoSided || place >= Math.max(WARNED.fromPlace, total - WARNED.lastPlaces)) haptic('warning');
  if (place === 1) nativeBridge()?.review?.noteWin(S.wins, S.tutorialDone);
  if (S.musicOn !== false) MV.MVMusic?.holdForResult();
  if (!celebrated || reducedMotion()) return undefined;

  const low = isLowQuality();
  const { count, ms } = place === 1 ? SHOWERS.first : SHOWERS.podium;
  const colors = PALETTES[place - 1] ?? PALETTES[2];
  return confetti({ colors, ms, count: low ? Math.floor(count / 2) : count, fireworks: place === 1 && !low });
}
