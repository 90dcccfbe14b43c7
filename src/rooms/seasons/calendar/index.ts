// The Chocolate Calendar, and the Thanksgiving gift before it. A door is paid at the tap; its opening is only a show.
import './calendar.css';
import { mvNow } from '../../../base/platform/clock';
import { commit, S, type SaveRecord } from '../../../base/save';
import { haptic, reducedMotion, sfxPlay } from '../../../base/ui/feel';
import { html, type Markup } from '../../../base/ui/html';
import { currencyIconHTML, iconImageHTML } from '../../../base/ui/markup';
import { render } from '../../../base/ui/navigation';
import { type Layer, openDialog, openPage, toast } from '../../../base/ui/overlays';
import { closestTo } from '../../../base/ui/page';
import { MV } from '../../../game/core/registry';
import { fmtInt, locale, t } from '../../../game/core/texts';
import { passIsPreview } from '../../../game/meta/progression/claimable';
import {
  adventDay,
  adventHuge,
  adventOpen,
  DOORS,
  THANKS_REWARD,
  thanksOpen,
} from '../../../game/meta/seasons/advent';
import { type DoorPayout, openDoor, openThanks } from '../../../game/meta/seasons/gift-claims';
import { seasonTwoDates } from '../../../game/meta/seasons/season-two';
import { seasonClock } from '../clock';
import { GIFT_POP, openEffectPreview } from '../wardrobe/effect-preview';
import { doorHTML } from './door';
import { showPrize } from './prizes';

/**
 * Milliseconds from the start of an opening: `sparks` is when the second sound plays, the other
 * two are when the prize is shown.
 */
const OPENING_MS = { sparks: 300, plain: 950, huge: 1150 };

/** Whichever of the two has its days. */
export function openGifts(): void {
  // Asks the season clock, so a previewed day chooses as well. The calendar also opens outside its
  // days; its foot then says that it is not open.
  if (thanksOpen(seasonClock())) openThanksGift();
  else openCalendar();
}

function openCalendar(): void {
  // The doors whose show is running. It lives as long as this one page: `open` adds and removes,
  // and the page's content reads it at each drawing.
  const opening = new Set<number>();

  function press(door: number, button: Element | null, layer: Layer): void {
    // Lists what the door would pay for a given save, with an empty list if it pays nothing. The
    // prize that is shown comes from the separate call in `open`, which draws its own chances, so
    // nothing may rely on the two being equal.
    const paidFor = (save: SaveRecord) =>
      [openDoor(save, door, mvNow(), Math.random)].filter((paid) => paid !== null);
    MV.progression.askForNests(paidFor, () => open(door, button, layer));
  }

  function open(door: number, button: Element | null, { lifetime }: Layer): void {
    // The claim comes before any show, so a refused door makes no sound and never enters
    // `opening`.
    const paid = claim((save) => openDoor(save, door, mvNow(), Math.random));
    if (!paid) return;
    const isHuge = adventHuge(door);
    // Also when the calendar is closed in the middle: nobody should be left wondering what was in it.
    const show = lifetime.add(() => {
      // The door leaves `opening` before the prize appears, so the next drawing has neither lid
      // nor sparks.
      opening.delete(door);
      showPrize(paid, button);
    });
    sfxPlay('crate', { vol: 0.55, rate: 1.25 });
    // Under reduced motion the prize follows at once: the door is never marked as opening and the
    // second sound is left out.
    if (reducedMotion()) {
      show();
      return;
    }
    // The mark must be set before the drawing, since `doorHTML` gets its `isOpening` from this
    // set.
    opening.add(door);
    render();
    lifetime.after(OPENING_MS.sparks, () => sfxPlay(isHuge ? 'result_reveal_unlock' : 'shard', { vol: 0.7 }));
    lifetime.after(isHuge ? OPENING_MS.huge : OPENING_MS.plain, show);
  }

  const holly = iconImageHTML('season2/calendar/holly', 38);
  openPage({
    id: 'winterCalendar',
    className: 's2-calendar',
    title: html`${holly} ${t('season2.cal.title')} ${holly}`,
    // Drawn from the current state each time. A tap can land on a span inside a door, so the
    // door's button is looked up from the event and passed on as the place the prize comes from.
    content: (layer) => html`<div class="s2-tray">
        ${DOORS.map((door) => doorHTML(door, opening.has(door), (event) => press(door, closestTo(event, '.s2-door'), layer)))}
      </div>
      ${footHTML()}`,
  });
}

function footHTML(): Markup {
  // A day below 0 lies before the first door. This text is used only if the calendar is not open,
  // so any other day here means that it has closed.
  const shut = adventDay(seasonClock()) < 0 ? 'season2.cal.before' : 'season2.cal.closed';
  return html`<div class="s2-note">
    <p>${t(adventOpen(seasonClock()) ? 'season2.cal.open' : shut)}</p>
    <button type="button" class="btn small plain" @click=${() => openEffectPreview(GIFT_POP)}>${iconImageHTML('season2/ko-giftpop', 22)}${t('season2.cal.previewFx')}</button>
  </div>`;
}

function openThanksGift(): void {
  // Unlike a door, the gift has no chance in it and no show: it is claimed and its prize shown
  // straight away.
  const open = (event: Event) => {
    const paid = claim((save) => openThanks(save, mvNow()));
    if (paid) showPrize(paid, closestTo(event, '.btn'));
  };
  const { gems = 0, coins = 0 } = THANKS_REWARD;
  const held = html`<p class="s2-thanked">${currencyIconHTML('gems')}${fmtInt(gems)} + ${currencyIconHTML('coins')}${fmtInt(coins)}</p>`;
  openDialog({
    id: 'thanksGift',
    className: 's2-dialog mv-question',
    title: t('season2.thanks.title'),
    // Reads the save at each drawing, so once the gift is noted there the button gives way to the
    // open present and its amounts.
    content: () =>
      S.s2?.thanks
        ? html`${iconImageHTML('season2/present-open', 120)}${held}`
        : html`<p class="sub">${t('season2.thanks.sub')}</p>${iconImageHTML('season2/present', 120)}
          <button type="button" class="btn yes" @click=${open}>${t('season2.thanks.open')}</button>`,
  });
}

/**
 * The one way by which doors and the gift are paid. `rule` changes the save it is handed and
 * returns what was paid, or null if nothing is due. Callers get null for a preview and for a
 * refusal alike, and must then show no prize.
 */
function claim(rule: (save: SaveRecord) => DoorPayout | null): DoorPayout | null {
  // Asks the real time and not the season clock. In a preview the rule is not run at all; a
  // message names the day the season starts, written in the player's language.
  if (passIsPreview(mvNow())) {
    const date = new Date(seasonTwoDates().start).toLocaleDateString(locale(), {
      month: 'long',
      day: 'numeric',
    });
    toast(t('season2.preview.opens', { date }));
    return null;
  }
  // The rule works on the save that `commit` hands it, and a null from it is reported as not ok.
  const outcome = commit((save) => {
    const paid = rule(save);
    return paid ? { ok: true, paid } : { ok: false };
  });
  // After a refusal the screen is drawn again, so that doors and buttons match the save and the
  // clock as they now stand.
  if (outcome.ok) haptic('medium');
  else render();
  return outcome.ok ? outcome.paid : null;
}
