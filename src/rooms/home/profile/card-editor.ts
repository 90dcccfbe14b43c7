// Dressing the player card. Every tap is saved at once.
import './editors.css';
import { S, type SaveRecord } from '../../../base/save';
import { haptic } from '../../../base/ui/feel';
import { type Content, html, keyed, type Markup } from '../../../base/ui/html';
import { type IconName, icon } from '../../../base/ui/icons';
import { backButton } from '../../../base/ui/markup';
import { openLayer, toast } from '../../../base/ui/overlays';
import { classes } from '../../../base/ui/page';
import { cardPictureHTML, cardTitleHTML, myCardData, playerCardHTML } from '../../../base/ui/player-card';
import { setFields } from '../../../game/core/records';
import { t } from '../../../game/core/texts';
import {
  badgeCatalog,
  chosenBadges,
  FRAMES,
  type FrameDef,
  frameOf,
  frameUnlocked,
  MOST_BADGES,
  shownTitle,
  titleCatalog,
  toggleBadge,
  unlockHint,
} from '../../../game/meta/player-card';
import { tierRank } from '../../../game/meta/progression/rewards';
import { choose } from './choose';

/**
 * The common shape of an entry in all three lists; optionHTML turns it into a button and decides
 * what a tap does.
 */
interface Option {
  id: string;
  name: string;
  face: Content;
  isChosen: boolean;
  /** What a tap says instead, while it is locked. */
  refusal?: string;
  /**
   * Runs inside the commit made by choose, so it must write to the save it is given.
   */
  change(save: SaveRecord): void;
}

/**
 * The lists are functions, called while drawing, so each redraw reads the save as it is then. The
 * names also complete the text keys and the class of the list.
 */
const TABS = [
  { name: 'frame', picture: 'ticket', list: framesHTML },
  { name: 'badges', picture: 'medal', list: badgesHTML },
  { name: 'title', picture: 'crown', list: titlesHTML },
] as const;
/**
 * How many entries the badge list shows beyond the number of earned ones.
 */
const MOST_LOCKED_BADGES = 12;
const HINT_MS = 2600;

/**
 * The shown tab lives in this call, so a new opening starts at the frames, while a redraw of the
 * open layer keeps the tab.
 */
export function openCardEditor(): void {
  let shown: (typeof TABS)[number] = TABS[0];
  openLayer({
    id: 'pcEd',
    className: 'mv-full profile-layer',
    content(layer) {
      const tabButton = (tab: typeof shown) => {
        const show = () => {
          // Set before the redraw, because content reads it again to mark the tab and pick the
          // list.
          shown = tab;
          layer.redraw();
        };
        return html`<button type="button" role="tab" data-card-tab=${tab.name} aria-selected=${tab === shown} @click=${show}>
          ${icon(tab.picture, 18)} ${t(`pcard.tab.${tab.name}`)}${tab.name === 'badges' && ` ${chosenBadges(S).length}/${MOST_BADGES}`}
        </button>`;
      };
      // The card's JSON is the key of the preview: a changed card gets a freshly built preview,
      // while switching tabs leaves the old one standing. The list below is keyed by its tab in
      // the same way.
      const data = myCardData();
      return html`<div class="modal mv-modal-page profile-page pced">
        <header class="row-x">${backButton(layer.close)}<h2 class="mv-modal-title">${t('pcard.title')}</h2></header>
        <div class="pced-preview">${keyed(JSON.stringify(data.card), playerCardHTML(data))}</div>
        <div class="pced-choices panel">
          <div class="tabs" role="tablist">${TABS.map(tabButton)}</div>
          ${keyed(shown, html`<div class="pced-list pced-${shown.name}">${shown.list()}</div>`)}
        </div>
      </div>`;
    },
  });
}

function framesHTML(): Content {
  const data = myCardData();
  // A number so that the sort can subtract it: 0 for a frame the player may wear, 1 for a locked
  // one.
  const isLocked = (frame: FrameDef) => Number(!frameUnlocked(S, frame));
  // toSorted leaves the shared FRAMES in its own order. Open frames come first whatever their
  // rarity, since 0 - 1 is negative; only when both are open or both locked is the difference 0
  // and the rarity decides.
  const inOrder = FRAMES.toSorted(
    (one, other) => isLocked(one) - isLocked(other) || tierRank(one.rarity) - tierRank(other.rarity),
  );
  return inOrder.map((frame) => {
    const name = t(`pcard.frame.${frame.id}`);
    // Null for an open frame, which makes the caption fall back to the name and leaves refusal
    // undefined, so the tap is accepted.
    const hint = isLocked(frame) ? unlockHint(frame) : null;
    const caption = hint ? [hint.picture && cardPictureHTML(hint.picture, 16), ' ', hint.text] : name;
    // The player's own data with a card that holds nothing but this frame, so a swatch shows the
    // frame without the chosen badges or title.
    const swatch = playerCardHTML({ ...data, card: { f: frame.id } }, { isStill: true, isSwatch: true });
    return optionHTML({
      id: frame.id,
      name,
      face: html`<span aria-hidden="true">${swatch}</span><i class="pced-gem" data-rarity=${frame.rarity}></i><small>${caption}</small>`,
      isChosen: frameOf(S.card.frame) === frame,
      refusal: hint?.long,
      change: ({ card }) => setFields(card, { frame: frame.id }),
    });
  });
}

function badgesHTML(): Content {
  const catalog = badgeCatalog(S);
  const earned = catalog.filter((badge) => badge.earned);
  // The cut relies on the catalogue listing earned badges first. With 5 earned it keeps 17
  // entries, and an earned badge after those would not be shown.
  const options = catalog
    .slice(0, earned.length + MOST_LOCKED_BADGES)
    .map(({ id, name, picture, earned: isEarned }) => {
      // Counted from 1 for the number on the badge. A badge that is not chosen has index -1 and so
      // place 0, which also serves as the test for being chosen.
      const place = chosenBadges(S).indexOf(id) + 1;
      return optionHTML({
        id,
        name,
        face: [cardPictureHTML(picture, 48), place > 0 && html`<span class="badge g">${place}</span>`],
        isChosen: place > 0,
        refusal: isEarned ? undefined : t('pcard.badge-locked', { name }),
        change: (save) => toggleBadge(save, id),
      });
    });
  return [earned.length === 0 && noteHTML('medal', t('pcard.empty.badges')), options];
}

function titlesHTML(): Content {
  const catalog = titleCatalog(S);
  // A null id stands for wearing no title. The word none goes only into the data attribute; the
  // saved value stays null.
  const option = (id: string | null, name: string, face: Content, refusal?: string) =>
    optionHTML({
      id: id ?? 'none',
      name,
      face,
      refusal,
      isChosen: shownTitle(S) === id,
      change: ({ card }) => setFields(card, { title: id }),
    });
  // The option without a title comes first and has no refusal. The note at the end depends on
  // mastery titles alone, so it can appear below other titles.
  return [
    option(null, t('pcard.none'), t('pcard.none')),
    catalog.map((title) => {
      const refusal = title.earned ? undefined : t('pcard.hint.achievement', { name: title.text });
      return option(title.id, title.text, cardTitleHTML(title), refusal);
    }),
    !catalog.some(({ mastery }) => mastery) && noteHTML('crown', t('pcard.empty.titles')),
  ];
}

/**
 * A locked option stays an enabled button, because the tap is what tells the player how to unlock
 * it.
 */
function optionHTML({ id, name, face, isChosen, refusal, change }: Option): Markup {
  const tap = () => {
    // A refusal leaves the save untouched. Otherwise the haptic tick follows only if choose
    // reports that the step was saved.
    if (refusal) toast(refusal, HINT_MS);
    else if (choose(change)) haptic('light');
  };
  return html`<button type="button" class=${classes('pced-option', refusal && 'locked')} data-option=${id} title=${name}
      aria-pressed=${isChosen} @click=${tap}>
    ${face}${refusal && html`<span class="pced-lock">${icon('lock', 20, t('pcard.locked'))}</span>`}
  </button>`;
}

function noteHTML(picture: IconName, text: string): Markup {
  return html`<p class="pced-note sub">${icon(picture, 22)} ${text}</p>`;
}
