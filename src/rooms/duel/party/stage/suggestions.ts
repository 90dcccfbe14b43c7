// Suggesting a creature to another member, and the card on which that member may take it.
import { errorCodeOf, serverNow } from '../../../../base/backend';
import { mvNow } from '../../../../base/platform/clock';
import { withTimeout } from '../../../../base/platform/with-timeout';
import { commit, displayName, S } from '../../../../base/save';
import { buildDuelRoster, chosenFighter } from '../../../../base/save/duel-roster';
import { profileOf } from '../../../../base/social';
import { sfxPlay } from '../../../../base/ui/feel';
import { html } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { creatureArtHTML } from '../../../../base/ui/markup';
import { render } from '../../../../base/ui/navigation';
import { openCreaturePicker } from '../../../../base/ui/overlays/creature-picker';
import { MV } from '../../../../game/core/registry';
import { t } from '../../../../game/core/texts';
import { nurseryUIDs, recallWorker } from '../../../../game/meta/collection/busy';
import { type Member, memberOf, placeWrite } from '../../../../game/meta/party/members';
import { orFriend } from '../../../../game/meta/party/start';
import {
  newSuggestions,
  SUGGEST_COOLDOWN_MS,
  type Suggestion,
} from '../../../../game/meta/party/suggestions';
import { SPECIES, SPECIES_IDS, type SpeciesId, TYPES } from '../../../../game/rules/creatures';
import { toast } from '../../util';
import type { Lobby, RoomFollower } from '../state';
import { showNotice } from './notice';
import { pickHiddenFor } from './profiles';

/**
 * Carries a suggested species from one member to another by way of the party's room. The picker
 * leads to sendSuggestion, which writes the species under the sender's place. On each version of
 * the room, followSuggestions shows the newest suggestion for this player as a card and tells a
 * sender when the addressee has switched. The card's button changes the selected fighter in the
 * save. What was sent last is kept for the whole module, so only one answer is awaited at a time.
 */
const WAIT_MS = { roster: 4000, card: 60_000, answer: 300_000 };
/** The form under which a species is shown when nobody's creature is meant. */
const USUAL_STAGE = 1;

let sent: { to: string; sp: SpeciesId; at: number } | null = null;
/**
 * Minus infinity lets the first suggestion pass the cooldown check. A new lobby does not reset it,
 * so changing parties does not shorten the wait.
 */
let lastSentAt = -Infinity;

export function followSuggestions(lobby: Lobby): RoomFollower {
  // One record for the life of this follower, handed to newSuggestions with every version of the
  // room.
  const seen = {};
  sent = null;
  return (room) => {
    // If several are new at once, only the last gets a card.
    const newest = newSuggestions(room, lobby.uid, seen, serverNow()).at(-1);
    if (newest) lobby.life.add(showSuggestionCard(newest));
    // After five minutes the addressee is no longer looked up, and the comparison below then fails
    // as it does for one who has left.
    const addressee = sent && serverNow() - sent.at <= WAIT_MS.answer ? memberOf(room, sent.to) : undefined;
    // Or a suggestion could be used to find out a hidden pick.
    if (!sent || addressee?.creature?.sp !== sent.sp || pickHiddenFor(sent.to)) return;
    toast(t('party.suggest.switched', { name: orFriend(addressee.name), creature: usualName(sent.sp) }));
    // Without this, every later version of the room would bring the same toast again.
    sent = null;
  };
}

/** Of the member's own creatures, or of all when those cannot be read. */
export async function openSuggestPicker(lobby: Lobby, { uid, creature }: Member): Promise<void> {
  // A profile that fails to load or takes more than four seconds counts as null, and the picker
  // then offers every species.
  const profile = await withTimeout(profileOf(uid), WAIT_MS.roster, 'suggest-roster').catch(() => null);
  // Sorted on a copy, highest stage first, so that find below meets the most grown creature of a
  // species. Of two with the same species at stages 1 and 3, the one at stage 3 is listed.
  const byStage = [...(profile?.creatures ?? [])].sort((one, other) => other.stage - one.stage);
  // Keeps the order of SPECIES_IDS with at most one entry for each species; the empty array drops
  // those the member does not own.
  const owned = SPECIES_IDS.flatMap((sp) => byStage.find((listed) => listed.sp === sp) ?? []);
  const forms =
    owned.length > 0 ? owned : SPECIES_IDS.map((sp) => ({ sp, stage: USUAL_STAGE, lvl: undefined }));
  const items = forms.map(({ sp, stage, lvl }) => ({
    key: sp,
    lvl,
    name: displayName({ sp, stage }),
    selected: sp === creature?.sp && !pickHiddenFor(uid),
    art: creatureArtHTML({ sp, stage }, { alt: '', isThumbnail: true }),
    typeName: TYPES[SPECIES[sp].type].name,
    typeColor: TYPES[SPECIES[sp].type].color,
  }));
  function onPick({ key }: { key: string }): void {
    // The picker hands back a plain string; looking it up gives a proper species id, or nothing
    // for an unknown key.
    const sp = SPECIES_IDS.find((id) => id === key);
    if (sp) void sendSuggestion(lobby, uid, sp);
  }
  // The lobby may have ended while the profile was loading.
  if (!lobby.life.ended)
    lobby.life.add(openCreaturePicker({ title: t('party.suggest.title'), items, onPick }).close);
}

export function showSuggestionCard({ fromName, sp }: Suggestion): () => void {
  // Undefined when the player owns none of the species; the card then shows the usual stage and
  // the lock.
  const best = buildDuelRoster().best[sp];
  const form = { sp, stage: best?.stage ?? USUAL_STAGE };
  const [name, creature] = [orFriend(fromName), displayName(form)];
  const refusal = best
    ? html`${icon('check', 18)}${t('party.suggest.inuse')}`
    : html`${icon('lock', 18)}${t('party.suggest.notowned')}`;
  // Owning the species is not enough: if the chosen fighter already is of that species, there is
  // nothing to switch and the card says it is in use.
  const canSwitch = best !== undefined && chosenFighter().sp !== sp;
  sfxPlay('ability_unlock');
  return showNotice({
    id: 'sugCard',
    label: t('party.suggest.cardlabel', { name, creature }),
    picture: creatureArtHTML(form, { alt: '' }),
    words: html`<small>${icon('bulb', 16)} ${name}</small><b class="wraps" data-fit="11">${creature}</b>`,
    action: canSwitch
      ? { label: html`${icon('refresh', 18)}${t('party.suggest.switch')}`, press: () => acceptSuggestion(sp) }
      : { label: refusal },
    staysMs: WAIT_MS.card,
  });
}

async function sendSuggestion(lobby: Lobby, to: string, sp: SpeciesId): Promise<void> {
  const addressee = memberOf(lobby.room, to);
  const now = Math.floor(serverNow());
  if (!addressee || now - lastSentAt < SUGGEST_COOLDOWN_MS) {
    toast(t(addressee ? 'chat.quick.cooldown' : 'party.suggest.left'));
    return;
  }
  // Set before the write, so that a second pick made while it is under way meets the cooldown.
  lastSentAt = now;
  try {
    await lobby.write(placeWrite(lobby.place, { Sug: { to, sp, n: now } }));
    // Only a suggestion that reached the room is awaited.
    sent = { to, sp, at: now };
    toast(t('party.suggest.sent', { creature: usualName(sp), name: orFriend(addressee.name) }));
  } catch (error) {
    // A failed write costs no cooldown, so the player can try again at once.
    lastSentAt = -Infinity;
    toast(t(errorCodeOf(error) === 'permission-denied' ? 'party.suggest.update' : 'party.suggest.failed'));
  }
}

/** As in the fighter picker, one that works is called back, and one that breeds cannot come. */
function acceptSuggestion(sp: SpeciesId): void {
  // Looked up again, since the card can stay for a minute and the roster may have changed
  // meanwhile.
  const best = buildDuelRoster().best[sp];
  if (!best || nurseryUIDs(S).has(best.uid)) {
    toast(t(best ? 'nursery.toast.inNursery' : 'party.suggest.notyours'));
    return;
  }
  commit((save) => {
    // The work ends in the same commit that selects the creature, so the save never holds one
    // without the other.
    recallWorker(save, best.uid, mvNow());
    save.selectedFighter = best.uid;
    return { ok: true };
  });
  MV.sfx?.cry(sp, 'select', { own: true });
  render();
}

function usualName(sp: SpeciesId): string {
  return displayName({ sp, stage: USUAL_STAGE });
}
