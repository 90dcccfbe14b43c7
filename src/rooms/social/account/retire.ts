// Earlier versions let one device hold several trainers. Such a player picks one, once; the others are put aside.
import './account.css';
import { backendIfOnline } from '../../../base/backend';
import { localStore } from '../../../base/platform/storage';
import { storeOtherSave } from '../../../base/save';
import { social } from '../../../base/social/state';
import { html, type Markup } from '../../../base/ui/html';
import { friendAvatarHTML } from '../../../base/ui/markup/friend';
import { type Layer, openDialog, Z } from '../../../base/ui/overlays';
import { keys } from '../../../game/core/keys';
import { finiteOr } from '../../../game/core/numbers';
import { isRecord } from '../../../game/core/records';
import { messageOf, report } from '../../../game/core/report';
import { fmtInt, t, tn } from '../../../game/core/texts';
import { summarize } from '../../../game/meta/social/cloud-save';
import { say } from '../say';
import { forgetSlot, tokenOfSlot } from './slots';

/**
 * What the list shows of one stored save. The portrait is null when the save has no finite number
 * for it.
 */
interface Candidate {
  /** Null for the main save. */
  profileId: string | null;
  name: string;
  trophies: number;
  creatures: number;
  trainerPortrait: number | null;
}

const ADOPT_LIMIT_MS = 60_000;

/**
 * Looks for further saves by their key prefix; what follows the prefix is the profile's id.
 * Entries that cannot be read as a record drop out, and the rest are sorted by trophies, 1200
 * before 300. With none left there is nothing to ask, and the matter is closed at once.
 */
export function retireProfiles(): void {
  const { save } = keys.prefixes;
  const ids = localStore
    .keys()
    .filter((key) => key.startsWith(save))
    .map((key) => key.slice(save.length));
  const others = ids.flatMap(candidateOf).sort((one, other) => other.trophies - one.trophies);
  if (others.length) askWhichTrainer(others);
  else markRetired();
}

function askWhichTrainer(others: readonly Candidate[]): void {
  // The dialog's content reads these two anew at each redraw, so a change shows only after
  // layer.redraw().
  let message = '';
  let isWorking = false;

  async function choose(chosen: Candidate, layer: Layer): Promise<void> {
    isWorking = true;
    // Only another trainer has to be moved. For the main one nothing is fetched or replaced, so
    // there is nothing to announce.
    message = chosen.profileId ? t('account.retire.moving', { name: chosen.name }) : '';
    layer.redraw();
    message = await keep(chosen, others);
    isWorking = false;
    // There are three ends. With a message the dialog stays open and the rows can be tapped again.
    // Another trainer needs a reload, since the page still runs on the former save. The main
    // trainer is already loaded, so closing is enough.
    if (message) layer.redraw();
    else if (chosen.profileId) location.reload();
    else {
      layer.close();
      say(t('account.retire.playingas', { name: chosen.name }));
    }
  }

  const row = (candidate: Candidate, layer: Layer) =>
    html`<button type="button" class="row" data-takes ?disabled=${isWorking} @click=${() => choose(candidate, layer)}>${candidateHTML(candidate)}</button>`;
  openDialog({
    id: 'mvRetireProfiles',
    title: t('account.retire.title'),
    sub: t('account.retire.sub'),
    dismissable: false,
    level: Z.sheet,
    // The main save goes first, whatever its trophies, and is left out when none is stored.
    content: (
      layer,
    ) => html`<div class="list retire-list">${[...candidateOf(null), ...others].map((candidate) => row(candidate, layer))}</div>
      <p role="status">${message}</p>`,
  });
}

/** Empty when it is done; otherwise what to tell the player. */
async function keep({ profileId, name }: Candidate, others: readonly Candidate[]): Promise<string> {
  try {
    const text = profileId && localStore.area().getItem(keys.saveFor(profileId));
    // Another tab has settled it. This one finds the trainer when it is loaded again.
    if (profileId && !text) return '';
    // The copy comes first: without it nothing may be moved or replaced.
    if (profileId) archive(null);
    // A trainer without a sign-in of its own has no token. The answer is then undefined, neither
    // null nor a refusal, and the move goes on with the save on the device alone.
    const token = profileId && tokenOfSlot(profileId);
    const answer = token ? await adopt(token) : undefined;
    if (answer === null) return t('account.retire.network');
    if (answer?.ok === false) return t('account.retire.failed', { name, why: answer.error });
    // Reached only when the server has agreed or was not needed, so a failed adoption leaves the
    // main save and the slot as they were and the player can try again.
    if (profileId && text) {
      storeOtherSave(text);
      localStore.remove(keys.cloudMeta);
      forgetSlot(profileId);
    }
  } catch (error) {
    report('trainer.keep', error);
    return t('account.retire.failed', { name, why: messageOf(error) });
  }
  // This includes the trainer that was chosen: its text is in the main save by now, so its old key
  // is cleared like the others. The main save is not in this list, so choosing it leaves it in
  // place.
  for (const other of others) putAside(other.profileId);
  markRetired();
  return '';
}

/**
 * Null stands for a call that could not be made or broke off. A refusal by the server comes back
 * as an answer with ok false, and keep tells the player the two apart.
 */
async function adopt(profileIdToken: string) {
  try {
    return await (await social.connect()).call('profileAdopt', { profileIdToken }, ADOPT_LIMIT_MS);
  } catch {
    return null;
  }
}

/** Throws when storage refuses. */
function archive(profileId: string | null): void {
  const text = localStore.area().getItem(keys.saveFor(profileId));
  // The main save is filed under 'main', since it has no id. Where nothing is stored, an earlier
  // copy is left alone.
  if (text) localStore.area().setItem(keys.prefixes.archivedTrainer + (profileId ?? 'main'), text);
}

/**
 * The original is removed only after the copy has been written. If that throws, the save stays
 * under its key, the error is reported, and the remaining trainers still get their turn.
 */
function putAside(profileId: string | null): void {
  try {
    archive(profileId);
    localStore.remove(keys.saveFor(profileId));
  } catch (error) {
    report('trainer.archive', error);
  }
}

function markRetired(): void {
  localStore.set(keys.profilesRetired, String(Date.now()));
  localStore.remove(keys.activeProfile);
  localStore.remove(keys.pendingProfileName);
}

/**
 * A list of one or none, so that callers can flatten or spread it without testing for a missing
 * save.
 */
function candidateOf(profileId: string | null): Candidate[] {
  const stored = localStore.getJson(keys.saveFor(profileId));
  if (!isRecord(stored)) return [];
  const { name = '', trophies = 0, creatures = 0 } = summarize(stored);
  return [{ profileId, name, trophies, creatures, trainerPortrait: finiteOr(stored.trainerPortrait, null) }];
}

function candidateHTML(candidate: Candidate): Markup {
  const { profileId, name, trophies, creatures } = candidate;
  // Only the main save can belong to the account that is signed in, and only a linked provider
  // counts as signed in.
  const isSignedIn = !profileId && Boolean(backendIfOnline()?.linked.length);
  return html`${friendAvatarHTML(candidate)}
    <span class="row-words"><b>${name}</b><small>${tn('account.retire.stats', creatures, { trophies: fmtInt(trophies), creatures })}</small></span>
    ${isSignedIn && html`<span class="chip">${t('account.retire.signedin')}</span>`}`;
}
