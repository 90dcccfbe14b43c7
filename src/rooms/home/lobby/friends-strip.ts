// Friends who are online now, each with the one thing to do with them.
import './friends-strip.css';
import { haptic } from '../../../base/ui/feel';
import { html, type Markup, repeat } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { creatureArtHTML, portraitUrl } from '../../../base/ui/markup';
import { render } from '../../../base/ui/navigation';
import { own } from '../../../game/core/own';
import { report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { SPECIES, TYPES } from '../../../game/rules/creatures';
import type { FriendChip, FriendsStrip } from '../openings';

/** The friends to whom an invitation is on its way. */
const busy = new Set<string>();

/**
 * Draws the chips it is given, and a "+n" button for the rest when more is above 0. Keying the
 * chips by uid keeps each element with its friend when the list changes order.
 */
export function stripHTML(strip: FriendsStrip): Markup {
  const { chips, more } = strip;
  const showAll = () => {
    haptic('light');
    strip.openSheet();
  };
  return html`<div id="homeOnline" role="group" aria-label=${t('home.strip.online-now')}>
    <span class="kicker">${t('home.strip.online')}</span>
    ${repeat(
      chips,
      ({ uid }) => uid,
      (chip) => chipHTML(chip, strip),
    )}
    ${more > 0 && html`<button type="button" class="btn small plain" aria-label=${t('home.strip.more', { n: more })} @click=${showAll}>+${more}</button>`}
  </div>`;
}

/**
 * A chip of kind watch opens the friend's game through strip.watch; any other kind sends an
 * invitation.
 */
function chipHTML(chip: FriendChip, strip: FriendsStrip): Markup {
  const { uid, name, kind, label, disabled } = chip;
  const act = () => {
    haptic('light');
    if (kind === 'watch') strip.watch(uid);
    else void invite(uid, strip);
  };
  // The button is disabled if the chip says so or while an invitation to this friend is under way,
  // which stops a second tap from sending another.
  return html`<span class="strip-chip">${faceHTML(chip)}<b data-may-cut>${name}</b>
    <button type="button" class="btn small ${kind === 'play' && 'yes'}" ?disabled=${disabled || busy.has(uid)} aria-busy=${busy.has(uid)}
      aria-label=${t(kind === 'watch' ? 'home.strip.watch' : 'home.strip.play-with', { name })} @click=${act}>
      ${kind === 'watch' && icon('eye', 14)}${label}
    </button>
  </span>`;
}

/**
 * Picks the first face available: the trainer portrait, then the creature, then a plain icon. The
 * typeof test lets portrait number 0 count as a portrait, which a truthiness test would not.
 */
function faceHTML({ trainerPortrait, creature }: FriendChip): Markup {
  if (typeof trainerPortrait === 'number') {
    return html`<img class="strip-face" src=${portraitUrl(trainerPortrait)} alt="">`;
  }
  // Stays undefined without a creature or when no type is found for its species, and the icon is
  // used for both. The type is needed below for the background colour.
  const type = creature && own(SPECIES, creature.sp)?.type;
  if (!creature || !type) return html`<span class="strip-face">${icon('friends', 22)}</span>`;
  const art = creatureArtHTML(creature, { alt: '', isThumbnail: true });
  return html`<span class="strip-face" style="background:${TYPES[type].color}">${art}</span>`;
}

/**
 * Marks the friend as busy and draws, waits for the answer, then takes the mark away and draws
 * again. The set lives outside the functions, so the mark survives redraws in between.
 */
async function invite(uid: string, strip: FriendsStrip): Promise<void> {
  busy.add(uid);
  render();
  // A rejected promise is reported and ends here, so the two lines below still run and the button
  // comes back to life.
  await strip.play(uid).catch((error) => report('friends.play', error));
  busy.delete(uid);
  render();
}
