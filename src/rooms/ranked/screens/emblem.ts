// A rank's emblem: the picture of its 3D jewel, or a drawn shield in its colours.
import { assetUrl } from '../../../base/platform/assets';
import { drawing, html, type Markup } from '../../../base/ui/html';
import { INK } from '../../../base/ui/icons/palette';
import { funFlags } from '../../../game/core/flags';
import type { TierName } from '../../../game/meta/ranked/ladder';

/**
 * `mark`, `rim` and `body1` reach the stylesheet with either kind of emblem. The other body
 * colours, `rim2` and `crest` serve only the drawn shield, and `scale` only the picture.
 */
interface TierLook {
  rim: string;
  rim2: string;
  body0: string;
  body1: string;
  mark: string;
  crest?: string;
  /** Of the points moment. */
  accent: string;
  /** How large its picture is drawn. Wings reach beyond the box. */
  scale: number;
}

// biome-ignore format: a table
export const TIER_LOOKS: Readonly<Record<TierName, TierLook>> = {
  Unranked: { rim: '#aeb9c9', rim2: '#6d7c92', body0: '#39445c', body1: '#151b2a', mark: '#e7eef9', accent: '#aeb9c9', scale: 0.84 },
  Bronze: { rim: '#d99a57', rim2: '#8a5426', body0: '#8a5426', body1: '#3f230c', mark: '#ffe0b0', accent: '#e8a15c', scale: 0.9 },
  Silver: { rim: '#e2e9f2', rim2: '#93a1b4', body0: '#7f8da0', body1: '#3c4656', mark: '#f6fafe', accent: '#dbe6f5', scale: 0.93 },
  Gold: { rim: '#ffdd70', rim2: '#c9971d', body0: '#c9971d', body1: '#6b4c07', mark: '#fff4c8', accent: '#ffd75e', scale: 1.05 },
  Platinum: { rim: '#d8ecf6', rim2: '#7fa7c0', body0: '#5f83a0', body1: '#2b4258', mark: '#eefaff', crest: '#bfeaff', accent: '#9fd6f0', scale: 1.05 },
  Diamond: { rim: '#9fe6ff', rim2: '#3f97ba', body0: '#2a6d8c', body1: '#0f3448', mark: '#d3f6ff', crest: '#6fe0ff', accent: '#6fe0ff', scale: 1.2 },
  Master: { rim: '#e0b6ff', rim2: '#8b5cc9', body0: '#5d3390', body1: '#2a1348', mark: '#ffd764', crest: '#d79bff', accent: '#d79bff', scale: 1.35 },
  Grandmaster: { rim: '#ffd764', rim2: '#c9971d', body0: '#8f2230', body1: '#430d14', mark: '#ff9090', crest: '#ff5a6e', accent: '#ff6a7c', scale: 1.15 },
};

/**
 * Drawn in a box of 64 and used twice: full size for the rim, then at .78 for the face. The shift
 * of 7 keeps the smaller one centred, as 32 × .78 + 7 is about 32.
 */
const SHIELD = 'M32 6L50 13V31C50 44 42 52 32 58C22 52 14 44 14 31V13z';
/**
 * On one side. The mirrored group doubles them.
 */
const LEAVES = 6;

/** `--emblem` sets its size. The numeral has a plate of its own below the medal, where it hides no stone. */
export function emblemHTML({
  tierName,
  divisionRoman = '',
}: {
  tierName: TierName;
  /**
   * Empty for a rank without divisions. Then no numeral is added, and the drawn shield bears a
   * star in its place.
   */
  divisionRoman?: string;
}): Markup {
  // Each tier must have its row in the table, which the `Record` type enforces when a tier is
  // added.
  const look = TIER_LOOKS[tierName];
  // The picture's file is named by the tier in lower case, so "Gold" asks for gold.webp. Without
  // the flag the shield is drawn on the spot and needs no file.
  const picture = funFlags.on('rankedEmblemArt')
    ? html`<img src=${assetUrl(`assets/icons/ranked/${tierName.toLowerCase()}.webp`)} alt="" style="scale:${look.scale}">`
    : drawing(shieldSvg(tierName, look, !divisionRoman));
  // Hidden from assistive technology, so whoever shows an emblem has to give the rank in words
  // beside it.
  return html`<span class="rk-emblem" aria-hidden="true" style="--mark:${look.mark};--rim:${look.rim};--plate:${look.body1}">${picture}${divisionRoman && html`<i data-numeral=${divisionRoman}></i>`}</span>`;
}

/** Gradients are named by their tier, so any number of shields can share a page. */
function shieldSvg(
  tier: TierName,
  { rim, rim2, body0, body1, mark, crest }: TierLook,
  hasStar: boolean,
): string {
  // Spreads the colours evenly: three land at 0, 0.5 and 1, four at thirds. It needs at least two,
  // as a single one would divide by zero.
  const stops = (...colours: string[]) =>
    colours
      .map((colour, place) => `<stop offset="${place / (colours.length - 1)}" stop-color="${colour}"/>`)
      .join('');
  // SVG applies the right-hand turn first: each leaf is tilted by 28 degrees about its own centre,
  // then swung about (32, 33). The swings run from 28 to 28 + 5 × 17 = 113 degrees, which takes
  // the leaves from the foot up the left side.
  const leaves = Array.from(
    { length: LEAVES },
    (_, leaf) =>
      `<ellipse cx="32" cy="60" rx="5" ry="2.4" fill="${rim}" transform="rotate(${28 + leaf * 17} 32 33) rotate(-28 32 60)"/>`,
  ).join('');
  // Painted from back to front: the leaves lie behind the shield, the face covers all but the rim,
  // and the gloss, star and crest come last. The group's matrix turns x into 64 - x, which gives
  // the right-hand leaves. Grandmaster's crown reuses the rim's gradient.
  return `<svg viewBox="0 0 64 64" stroke="${INK}" stroke-width="1.2" stroke-linejoin="round">
    <linearGradient id="rk-rim-${tier}" x2="1" y2="1">${stops('#fff', rim, rim2, body1)}</linearGradient>
    <radialGradient id="rk-face-${tier}">${stops(rim2, body0, body1)}</radialGradient>
    ${leaves}<g transform="matrix(-1 0 0 1 64 0)">${leaves}</g>
    <path d="${SHIELD}" fill="url(#rk-rim-${tier})"/>
    <path d="${SHIELD}" fill="url(#rk-face-${tier})" transform="translate(7 7) scale(.78)"/>
    <path d="M18 27L39 14L46 17L18 35z" fill="#fff" opacity=".14" stroke="none"/>
    ${hasStar ? `<path d="M32 20L35 29L43 32L35 35L32 44L29 35L21 32L29 29z" fill="${mark}"/>` : ''}
    ${crest ? `<path d="M32 5L37 11L32 17L27 11z" fill="${crest}"/>` : ''}
    ${tier === 'Grandmaster' ? `<path d="M24 8L22 1L28 4L32 0L36 4L42 1L40 8z" fill="url(#rk-rim-${tier})"/>` : ''}
  </svg>`;
}
