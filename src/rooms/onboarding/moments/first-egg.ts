// The first egg. Its creature is in the save before anything is shown, so leaving loses only the show.

import { eggHTML } from '../../../base/ui/art/eggs';
import { html } from '../../../base/ui/html';
import { go } from '../../../base/ui/navigation';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { EGG_SPECIES, openFirstEgg } from '../../../game/meta/onboarding/stages';
import { coverUntil } from '../guide/cover';
import { advance, promptsTakeTurns } from '../needs';
import { celebrate, mainButtonHTML } from './celebration';

const EGG = { id: 'ftue2egg', sp: EGG_SPECIES };
const PICTURE = { ripeness: 0.9, size: 200 };
const LONGEST_COVER_MS = 8000;

/**
 * Saves first and shows afterwards. While prompts take turns the hatching starts at once;
 * otherwise the egg gets a screen of its own, and hatch runs when that closes.
 */
export function hatchFirstEgg(): void {
  advance(openFirstEgg);
  MV.MVOnb?.mark('reward');
  if (promptsTakeTurns()) hatch();
  else announceEgg(hatch);
}

/**
 * The button does nothing but close the layer. The next step hangs on onClose, so it must not be
 * called from the button as well, or it would run twice.
 */
export function announceEgg(onClose: () => void): void {
  celebrate(
    {
      id: 'f2Egg',
      sp: EGG_SPECIES,
      onClose,
      thing: eggHTML(EGG_SPECIES, PICTURE.ripeness, PICTURE.size),
      panel: ({ close }) => html`<p class="kicker">${t('onboard.egg.eyebrow')}</p>
        <h1 class="title obd-stamp">${t('onboard.egg.stamp')}</h1><p>${t('ftue.egg.line')}</p>
        ${mainButtonHTML(t('ftue.egg.hatch'), close)}`,
    },
    'reveal_rewards',
  );
}

/**
 * The trip home and the note about the gained creature wait in the callback that playHatch is
 * given, so they do not run ahead of the show.
 */
function hatch(): void {
  MV.collection.playHatch(EGG, () => {
    go('home');
    MV.collection.noteGained(EGG_SPECIES);
  });
  // Bridges the time until the hatching's own overlay is in the page. The limit of 8 seconds is
  // there in case it does not appear.
  coverUntil(() => document.querySelector('.hatch-ov') !== null, LONGEST_COVER_MS);
}
