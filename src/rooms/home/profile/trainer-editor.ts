// Editing the trainer: portrait, name and titles. Nothing is written before Done.
import './editors.css';
import { trustedTime } from '../../../base/platform/clock';
import { S, type SaveRecord } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { ownedMasteryTitles } from '../../../base/ui/markup';
import { dailyTitleHTML } from '../../../base/ui/markup/daily-title';
import { PortraitCarousel } from '../../../base/ui/markup/portrait-carousel';
import { type Layer, openLayer, toast } from '../../../base/ui/overlays';
import { rich } from '../../../base/ui/rich-text';
import { offered } from '../../../base/ui/slots';
import { funFlags } from '../../../game/core/flags';
import { setFields } from '../../../game/core/records';
import { report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { checkTrainerName, isReserved, TRAINER_MAX } from '../../../game/meta/collection/names';
import { DAILY_TITLES } from '../../../game/meta/daily-titles';
import type { Mastery } from '../../../game/meta/mastery-titles';
import { masteryId, shownTitle } from '../../../game/meta/player-card';
import { displayedDailyTitle, wearDailyTitle } from '../../../game/meta/progression/daily-login';
import { choose } from './choose';

/**
 * Lets the player edit portrait, name and titles on a full layer, with the changes collected in a
 * Draft that lives as long as the layer. Picks and typing alter the draft; finish() then cleans
 * and checks the name, claims it online where that is possible, and writes everything in a single
 * choose() call before closing. Removing the photo is the exception, since it writes to the save
 * at once. While a claim is under way isClaiming blocks Cancel, going back and a second Done.
 */
interface Draft {
  name: string;
  streakTitle: string | null;
  /** Once another one has been picked. */
  mastery?: Mastery;
  carousel?: PortraitCarousel;
  isClaiming: boolean;
}

/**
 * The lower limit is applied in finish() to the cleaned name; the upper one is the input's
 * maxlength.
 */
const NAME_LENGTH = { least: 2, most: 12 };

export function openEditTrainer(): void {
  // Starts from the title on display now, because apply() writes the streak title every time: Done
  // without a pick must write the same one back. A missing title becomes null, the value the 'no
  // title' option compares with.
  const draft: Draft = {
    name: S.name,
    streakTitle: displayedDailyTitle(S, trustedTime.now())?.id ?? null,
    isClaiming: false,
  };
  openLayer({
    id: 'trainerEditor',
    className: 'mv-full profile-layer',
    content: (layer) => editorHTML(draft, layer),
    // A name that is being claimed may become the player's online, so it must become theirs here too.
    onBack: (layer) => draft.isClaiming || layer.close(),
  });
}

function editorHTML(draft: Draft, layer: Layer): Markup {
  // Runs at each redraw, so the carousel is made only once. A new one would forget the portrait
  // picked so far. It waits until here because it needs the layer's lifetime.
  draft.carousel ??= new PortraitCarousel(layer.lifetime, S.trainerPortrait);
  // Typing updates the draft without a redraw. The input's value attribute stays at S.name, so
  // later redraws leave the typed text alone.
  const type = ({ target }: Event) =>
    target instanceof HTMLInputElement && setFields(draft, { name: target.value });
  const removePhoto = () => choose((save) => setFields(save, { avatarImg: null }));
  return html`<div class="modal mv-modal-page profile-page tred">
    <header class="row-x">
      <button type="button" id="tredCancel" class="btn plain" ?disabled=${draft.isClaiming} @click=${layer.back}>${t('creature.nick.cancel')}</button>
      <h2 class="mv-modal-title grow" data-fit="14">${t('profile.edit.title')}</h2>
      <button type="button" id="tredDone" class="btn primary" aria-busy=${draft.isClaiming} @click=${() => finish(draft, layer)}>${t('creature.nick.done')}</button>
    </header>
    <section class="pf-card tred-portrait"><h3>${t('profile.edit.portrait')}</h3>${draft.carousel.html()}</section>
    <section class="pf-card tred-words">
      <h3><label for="tredName">${t('profile.edit.name')}</label></h3>
      <input id="tredName" class="well" value=${S.name} maxlength=${NAME_LENGTH.most} autocomplete="off" spellcheck="false"
        enterkeyhint="done" @input=${type} @keydown=${({ key }: KeyboardEvent) => key === 'Enter' && finish(draft, layer)}>
      ${S.avatarImg && html`<button type="button" class="btn small plain" @click=${removePhoto}>${t('profile.edit.removePhoto')}</button>`}
      ${streakTitlesHTML(draft, layer)}${masteryTitlesHTML(draft, layer)}
    </section>
  </div>`;
}

function streakTitlesHTML(draft: Draft, layer: Layer): Markup {
  const { titlesUnlocked } = S.daily;
  const option = (id: string | null, face: Content) =>
    optionHTML(face, draft.streakTitle === id, layer, () => setFields(draft, { streakTitle: id }));
  // Every daily title is listed. A locked one is a plain span with the number of days it takes, so
  // it cannot be picked.
  const titles = DAILY_TITLES.map(({ id, days }) =>
    titlesUnlocked.includes(id)
      ? option(id, dailyTitleHTML(id))
      : html`<span class="tred-title locked">${dailyTitleHTML(id)}<small>${t('daily.screen.daysShort', { n: days })}</small></span>`,
  );
  // The 'no title' option appears only once a title has been unlocked; before that there is
  // nothing to take off.
  return html`<h3>${rich('profile.edit.streakTitle')}</h3>
    <div class="pf-strip" tabindex="0">
      ${titlesUnlocked.length > 0 && option(null, html`<span class="pill">${t('profile.edit.noTitle')}</span>`)}${titles}
    </div>`;
}

function masteryTitlesHTML(draft: Draft, layer: Layer): Content {
  // Until the player picks one, the title shown from the save counts as chosen. Both sides are
  // compared by masteryId(), not as objects.
  const chosen = draft.mastery ? masteryId(draft.mastery) : shownTitle(S);
  const titles = ownedMasteryTitles().map((title) => {
    return optionHTML(title.badgeHTML, masteryId(title) === chosen, layer, () =>
      setFields(draft, { mastery: title }),
    );
  });
  return (
    titles.length > 0 &&
    html`<h3>${rich('profile.edit.trophyTitles')}</h3><div class="pf-strip">${titles}</div>`
  );
}

function optionHTML(face: Content, isChosen: boolean, layer: Layer, pick: () => void): Markup {
  // The draft is a plain object that nothing observes, so the redraw has to follow the pick for
  // the pressed state to move.
  const tap = () => {
    pick();
    layer.redraw();
  };
  return html`<button type="button" class="tred-title" aria-pressed=${isChosen} @click=${tap}>${face}</button>`;
}

async function finish(draft: Draft, layer: Layer): Promise<void> {
  // Done is only marked busy, not disabled, and Enter in the name field leads here too. Without
  // this check a second claim could start beside the first.
  if (draft.isClaiming) return;
  // Takes out angle brackets first and trims last: ' <b>Mia ' becomes 'bMia'. Length and equality
  // are judged on this result, not on what was typed.
  const name = draft.name.replace(/[<>]/g, '').trim();
  // A name shorter than two characters counts as not renamed. No objection is raised, the old name
  // stays, and the other edits are still saved.
  const isRenamed = name.length >= NAME_LENGTH.least && name !== S.name;
  // The local check comes first and the server is asked only if it finds nothing. Without a new
  // name this is false, and neither runs.
  const objection = isRenamed && (objectionTo(name) ?? (await claim(name, draft, layer)));
  // After an objection the layer stays open with the draft intact, so the player can correct the
  // name. It also stays open if choose() does not succeed.
  if (objection) toast(objection);
  else if (choose((save) => apply(draft, isRenamed ? name : save.name, save))) layer.close();
}

function objectionTo(name: string): string | undefined {
  if (!funFlags.on('socialSafety')) return isReserved(name) ? t('trainer.name.reserved') : undefined;
  const checked = checkTrainerName(name);
  if (checked.ok) return undefined;
  // The reason serves as the last part of the text key. 'long' is handled apart because its text
  // needs the limit filled in.
  return checked.reason === 'long'
    ? t('trainer.name.long', { n: TRAINER_MAX })
    : t(`trainer.name.${checked.reason}`);
}

/** A server that cannot be reached stands in nobody's way. */
async function claim(name: string, draft: Draft, layer: Layer): Promise<string | undefined> {
  const claimName = offered('nameClaim');
  if (!claimName || !navigator.onLine) return undefined;
  // Set before the redraw, which is what disables Cancel and marks Done as busy.
  draft.isClaiming = true;
  layer.redraw();
  // A rejection is caught here, so the lines below still run and release the layer.
  const answer = await claimName(name).catch((error) => report('profile.claimName', error));
  draft.isClaiming = false;
  layer.redraw();
  // An invalid name brings its own text from the server, a taken one uses ours. Any other answer,
  // or none, lets the rename go ahead.
  if (answer?.status === 'invalid') return answer.text;
  return answer?.status === 'taken' ? t('profile.edit.taken') : undefined;
}

function apply({ carousel, streakTitle, mastery }: Draft, name: string, save: SaveRecord): void {
  save.name = name;
  // Only a touched carousel may write. Otherwise changing just the name would take off a worn
  // badge or photo.
  if (carousel?.isTouched)
    setFields(save, { trainerPortrait: carousel.portrait, badgePic: null, avatarImg: null });
  wearDailyTitle(save, streakTitle, trustedTime.now());
  // Set only after a pick, so an untouched strip leaves the equipped title alone. Spreading the
  // old card keeps its other fields while the title goes to 'auto'.
  if (mastery)
    setFields(save, {
      equippedTitle: { sp: mastery.sp, tier: mastery.tier },
      card: { ...save.card, title: 'auto' },
    });
}
