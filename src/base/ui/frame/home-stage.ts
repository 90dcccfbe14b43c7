// The lead creature on the lobby's stage, with its trophies.
import { MV } from '../../../game/core/registry';
import { fmtInt } from '../../../game/core/texts';
import { powerScore, speciesOf } from '../../../game/rules/combat';
import { TYPES } from '../../../game/rules/creatures';
import { creatureTrophiesOf, displayName, leadCreature } from '../../save/roster';
import { S } from '../../save/store';
import { mvCountUp } from '../feel/count-up';
import { creatureArtHTML } from '../markup/creature-art';
import { trophyIconHTML } from '../markup/icon-images';
import { byId } from '../page';
import { GAIN_COUNT_MS } from './top-bar';

/**
 * What the last paint showed. It lives as long as the module, so the first paint after a load has
 * nothing to compare with and shows the number at once.
 */
let lastShown: { uid: string; trophies: number } | undefined;

export function paintHomeStage(): void {
  const lead = leadCreature();
  if (!lead) return;
  const { type } = speciesOf(lead);
  MV.HomeShell?.renderStage({
    artHTML: creatureArtHTML(lead),
    name: displayName(lead),
    typeKey: type,
    typeEm: TYPES[type].em,
    typeColor: TYPES[type].color,
    lvl: lead.lvl,
    power: powerScore(lead),
  });
  const trainerName = byId('stageTrainerName');
  if (trainerName) trainerName.textContent = S.name || 'Trainer';
  showTrophies(lead.uid, creatureTrophiesOf(lead.uid));
}

/**
 * The trophy span is added on the first paint and found by its id on later ones, so the number
 * element stays the same.
 */
function showTrophies(uid: string, trophies: number): void {
  const line = byId('pcMeta');
  if (!line) return;
  if (!byId('pcCreatureTro'))
    line.insertAdjacentHTML('beforeend', `<span id="pcCreatureTro">${trophyIconHTML(16)} <b></b></span>`);
  const number = line.querySelector<HTMLElement>('#pcCreatureTro b');
  // Only the same creature can gain: after a change of lead, the difference between two creatures
  // is no gain. From 120 to 150, the line starts at 120 and counts up; from 150 to 120, the
  // smaller number is taken and stands at once.
  const before = lastShown?.uid === uid ? Math.min(lastShown.trophies, trophies) : trophies;
  // Kept before the count begins, so another paint with the same trophies starts no second count.
  lastShown = { uid, trophies };
  if (number) number.textContent = fmtInt(before);
  if (trophies > before) mvCountUp(number, before, trophies, GAIN_COUNT_MS);
}
