// The trainer card of the top bars: avatar, name, trophies and the rank line.
import { assetUrl } from '../../../base/platform/assets';
import { setHtml } from '../../../base/ui/dom-writes';
import { fmtCurrency } from '../../../base/ui/format';
import { rankIconBG, trophyIconHTML } from '../../../base/ui/markup';
import { byId } from '../../../base/ui/page';
import { esc } from '../../../game/core/escape';
import { clamp, finiteOr } from '../../../game/core/numbers';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { fmtNum, rankLabel, rankOf } from '../../../game/meta/rank-ladder';
import type { SaveRecord } from '../../../game/meta/save-record';
import { oneRoadOn, trainerXpNeeded } from '../../../game/rules/economy';

type AvatarFields = 'avatarImg' | 'trainerPortrait' | 'badgePic' | 'avatar' | 'iconBg';
/**
 * Every field is optional, so a caller may hand over a whole save or a bare object with a few of
 * its fields.
 */
export type TrainerLike = Partial<Pick<SaveRecord, 'name' | 'trophies' | 'lvl' | 'xp' | AvatarFields>>;

/**
 * The highest number portraitUrl will put in a file name, so portraits run from 0 to 23 with both
 * ends included.
 */
const LAST_PORTRAIT = 23;
const BADGE_SIZE = 42;
/** Old saves hold a word such as "Hero" where newer ones hold an emoji. */
const LEGACY_AVATAR = /^[a-z\d ]{3,}$/i;
/**
 * In pixels. The width is shared out among the characters of a text avatar, and the result is held
 * between the two sizes.
 */
const TEXT_AVATAR = { width: 78, smallest: 11, largest: 22 };
const CARD = `<button type="button" class="avatar"></button>
  <div class="tinfo"><div class="tname"></div><div class="ttrophies"></div><div class="xptxt"></div></div>`;

/**
 * One handler for all cards. A tap looks it up at that moment, while the disabled state of a
 * button is settled when the card is painted.
 */
let trainerTap: (() => void) | undefined;

/**
 * Set it before the first render: a card painted without a handler stays disabled until it is
 * rendered again. Replacing an earlier handler needs no new render.
 */
export function setTrainerTap(handler: () => void): void {
  trainerTap = handler;
}

/**
 * Makes sure the card has its parts, fills the three text lines, then paints the avatar. An id
 * that is not on the page ends it quietly.
 */
export function renderTrainerCard(
  target: HTMLElement | string,
  trainer: TrainerLike,
  _assetPrefix = '',
  options: { mode?: 'online' | 'offline' } = {},
): void {
  const card = typeof target === 'string' ? byId(target) : target;
  if (!card) return;
  // The skeleton is written only when a main part is missing, so later renders keep the same
  // avatar button. A card with markup of its own may lack some lines, which is why each one is
  // looked up and skipped if absent.
  if (!card.querySelector('.avatar') || !card.querySelector('.tinfo')) card.innerHTML = CARD;
  const lines = {
    '.tname': esc(trainer.name || t('home.topbar.trainer')),
    '.ttrophies': trophyLineHTML(trainer),
    '.xptxt': trainerLineHTML(trainer, options.mode === 'online'),
  };
  for (const [selector, markup] of Object.entries(lines)) {
    const line = card.querySelector(selector);
    if (line) setHtml(line, markup);
  }
  const avatar = card.querySelector<HTMLElement>('.avatar');
  if (avatar) paintAvatar(avatar, trainer);
}

export function trophyLineHTML({ trophies }: TrainerLike): string {
  return `${trophyIconHTML(13)} ${fmtCurrency(trophies)}`;
}

/**
 * With separate trainer levels it shows level and XP, and compact shortens just the XP figures. On
 * the one road it shows what is left to the next rank: 450 trophies with the next rank at 500 give
 * 50.
 */
export function trainerLineHTML({ trophies = 0, lvl = 1, xp = 0 }: TrainerLike, compact = false): string {
  const rank = rankOf(trophies);
  const parts = [`${rankIconBG(rank, 15)} ${rankLabel(rank.name)}`];
  if (!oneRoadOn()) {
    const format = compact ? fmtNum : String;
    parts.push(t('mm.roster.level', { n: lvl }));
    parts.push(t('home.shell.xp', { now: format(xp), need: format(trainerXpNeeded(lvl)) }));
  } else if (rank.nextMin !== null) {
    parts.push(t('home.shell.to-next', { n: fmtNum(rank.nextMin - trophies) }));
  }
  return parts.join(' · ');
}

function paintAvatar(avatar: HTMLElement, trainer: TrainerLike): void {
  const picture = pictureOf(trainer);
  setHtml(avatar, picture ? `<img class="avatar-picture" src="${esc(picture)}" alt="">` : markOf(trainer));
  // The element is reused between renders, so a colour left by an earlier emoji has to be cleared
  // once a picture takes its place.
  avatar.style.background = picture ? '' : (trainer.iconBg ?? '');
  avatar.setAttribute('aria-label', trainer.name || t('home.topbar.trainer'));
  avatar.toggleAttribute('disabled', !trainerTap);
  // Assigning onclick replaces the handler of the last render; addEventListener would add one more
  // each time.
  avatar.onclick = () => trainerTap?.();
}

/** Nothing when a badge or a text stands for the trainer. */
function pictureOf({ avatarImg, trainerPortrait, badgePic, avatar }: TrainerLike): string | undefined {
  if (avatarImg) return avatarImg;
  // Compared with null and undefined because portrait 0 is a valid choice that a plain truth test
  // would skip.
  if (trainerPortrait !== null && trainerPortrait !== undefined) return portraitUrl(trainerPortrait);
  if (badgePic && MV.badgeHTML) return undefined;
  return !avatar || LEGACY_AVATAR.test(avatar) ? portraitUrl(0) : undefined;
}

/**
 * Fractions are cut off and the number is held in range before it is padded: 7.9 gives
 * portrait_07, 40 gives portrait_23 and -3 gives portrait_00.
 */
function portraitUrl(portrait: number): string {
  const number = clamp(Math.trunc(finiteOr(portrait, 0)), 0, LAST_PORTRAIT);
  return assetUrl(`assets/trainers/portrait_${String(number).padStart(2, '0')}.webp`);
}

/**
 * Used when pictureOf found nothing, and it repeats that method's badge test; the two must agree,
 * or a badge would lose to a portrait or be drawn as text.
 */
function markOf({ badgePic, avatar = '' }: TrainerLike): string {
  if (badgePic && MV.badgeHTML) return MV.badgeHTML(badgePic, BADGE_SIZE);
  // Length counts UTF-16 units, so a simple emoji is often 2. Longer emoji sequences pass by
  // having no letter or digit, and keep the normal font size.
  if (avatar.length <= 2 || !/[a-z\d]/i.test(avatar)) return esc(avatar);
  const { width, smallest, largest } = TEXT_AVATAR;
  // Five characters get floor(78 / 5) = 15px. Three would get 26 and are held to 22; eight would
  // get 9 and are raised to 11.
  return `<span style="font-size:${clamp(Math.floor(width / avatar.length), smallest, largest)}px">${esc(avatar)}</span>`;
}
