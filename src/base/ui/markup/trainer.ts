// A trainer's picture. The trainer may be a stranger, so nothing is shown that the game itself does not offer.
import { clamp, finiteOr } from '../../../game/core/numbers';
import { fmtInt, fmtPercent, t } from '../../../game/core/texts';
import { badgeOf } from '../../../game/meta/badges';
import type { SaveRecord } from '../../../game/meta/save-record';
import { assetUrl } from '../../platform/assets';
import { type Content, html, type Markup, styleMap } from '../html';
import { iconImageHTML } from './icon-images';

type TrainerLook = Partial<
  Pick<SaveRecord, 'avatarImg' | 'trainerPortrait' | 'badgePic' | 'avatar' | 'iconBg'>
>;

const LAST_PORTRAIT = 23;
const BADGE_SIZE = 42;
/** Old saves hold a word such as "Hero" where newer ones hold an emoji. */
const LEGACY_AVATAR = /^[a-z\d ]{3,}$/i;
const TEXT_AVATAR = { width: 78, smallest: 11, largest: 22 };
/** A photo is held in the save itself: an address would tell a foreign server who is looking. */
const OWN_PHOTO = /^data:image\/(png|jpeg|webp);base64,[\w+/=]+$/;
const PAINT_FUNCTIONS = /\b(rgba?|hsla?|linear-gradient|radial-gradient)\(/g;
const PAINT_WORDS = /^[\w#%.,)\s-]{1,80}$/;

/** Fills the box that it is put into, which gives the size and the frame. */
export function avatarHTML(trainer: TrainerLook): Markup {
  const picture = pictureOf(trainer);
  if (picture) return html`<img class="avatar-picture" src=${picture} alt="">`;
  const background = plainPaint(trainer.iconBg);
  return html`<span class="avatar-picture" style=${styleMap({ background })}>${markOf(trainer)}</span>`;
}

/** Nothing for an id that names no badge. */
export function badgeHTML(id: string | null | undefined, size: number): Content {
  const badge = badgeOf(id);
  return badge && iconImageHTML(badge.picture, size);
}

/** One figure of a trainer's record. */
export function profStat(label: string, value: Content): Markup {
  return html`<div class="prof-stat well"><b>${value}</b><small data-fit="8">${label}</small></div>`;
}

/** How many matches, and how many of them won. */
export function matchStats({ wins, losses }: { wins: number; losses: number }): Content {
  const games = wins + losses;
  const share = games ? fmtPercent(Math.round((wins / games) * 100)) : '—';
  return [
    profStat(t('profile.stat.games'), fmtInt(games)),
    profStat(t('profile.stat.wins'), fmtInt(wins)),
    profStat(t('profile.stat.winPct'), share),
  ];
}

export function portraitUrl(portrait: number): string {
  const number = clamp(Math.trunc(finiteOr(portrait, 0)), 0, LAST_PORTRAIT);
  return assetUrl(`assets/trainers/portrait_${String(number).padStart(2, '0')}.webp`);
}

/** A colour or a gradient; nothing that could fetch anything. */
export function plainPaint(paint: string | null | undefined): string | undefined {
  return paint && PAINT_WORDS.test(paint.replace(PAINT_FUNCTIONS, '')) ? paint : undefined;
}

/** Nothing when a badge or a text stands for the trainer. */
function pictureOf({ avatarImg, trainerPortrait, badgePic, avatar }: TrainerLook): string | undefined {
  if (avatarImg && OWN_PHOTO.test(avatarImg)) return avatarImg;
  if (trainerPortrait !== null && trainerPortrait !== undefined) return portraitUrl(trainerPortrait);
  if (badgeOf(badgePic)) return undefined;
  return !avatar || LEGACY_AVATAR.test(avatar) ? portraitUrl(0) : undefined;
}

function markOf({ badgePic, avatar = '' }: TrainerLook): Content {
  if (badgeOf(badgePic)) return badgeHTML(badgePic, BADGE_SIZE);
  if (avatar.length <= 2 || !/[a-z\d]/i.test(avatar)) return avatar;
  const { width, smallest, largest } = TEXT_AVATAR;
  return html`<span style="font-size:${clamp(Math.floor(width / avatar.length), smallest, largest)}px">${avatar}</span>`;
}
