// The season's leaderboard: its rows, for the home and for the sheet with its two tabs.
import './board.css';
import { type Backend, connectBackend } from '../../../base/backend';
import { mvNow } from '../../../base/platform/clock';
import type { Lifetime } from '../../../base/platform/lifetime';
import { S } from '../../../base/save';
import { social } from '../../../base/social/state';
import { loadingHTML } from '../../../base/ui/feel/transition';
import { fmtCurrency } from '../../../base/ui/format';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { dotted, emptyState, trophyIconHTML } from '../../../base/ui/markup';
import { friendAvatarHTML } from '../../../base/ui/markup/friend';
import { render } from '../../../base/ui/navigation';
import { openDialog } from '../../../base/ui/overlays';
import { classes } from '../../../base/ui/page';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { report } from '../../../game/core/report';
import { fmtInt, t } from '../../../game/core/texts';
import { rpRankOf } from '../../../game/meta/ranked/ladder';
import { labelDisplay } from '../../../game/meta/ranked/names';
import { matchesThisSeason, seasonAt } from '../../../game/meta/ranked/seasons';
import { shownName } from '../../../game/meta/social/trainer';
import { isSpeciesId } from '../../../game/rules/creatures';
import { rankedFoldOn } from '../../../game/rules/economy';
import { type BoardEntry, friendsRanking, myGlobalRank, watchTopGlobal } from '../net/boards';
import { emblemHTML } from './emblem';
import { strangerHTML } from './stranger';

/**
 * Loads the season's ranking and draws it as rows, either brief or with challenge buttons.
 * openBoard returns its board at once as 'loading' and later changes that same object and asks for
 * a redraw, so callers keep the object and draw from it again instead of waiting for a promise.
 * The drawing functions only read it. In the sheet each tab opens a board on a lifetime of its
 * own, which ends when another tab is chosen.
 */
export interface Board {
  entries: BoardEntry[] | 'loading' | 'failed';
  ownUid?: string;
}

type Tab = 'global' | 'friends';

const ROWS_IN_SHEET = 100;
/**
 * Only the first three places can be challenged.
 */
const GHOST_PLACES = 3;
const LEAST_PLACES = 6;

/** Fills itself, and stays up to date as long as `life`. */
export function openBoard(life: Lifetime, tab: Tab, limit: number): Board {
  const board: Board = { entries: 'loading' };
  // Read once, so a board that is open when the season changes stays with the season it was opened
  // in.
  const season = seasonAt(mvNow()).id;
  function show(entries: Board['entries']): void {
    board.entries = entries;
    // An answer can arrive after the board's life is over; it is stored, but must not cause a
    // redraw.
    if (!life.ended) render();
  }
  async function fill(backend: Backend): Promise<void> {
    // Set before the entries arrive, so the first rows drawn can already mark the player's own.
    board.ownUid = backend.uid;
    // The friends are read once for each opening, while the global board is watched and calls show
    // again with each update.
    if (tab === 'friends')
      show(
        await friendsRanking(
          backend,
          season,
          social.friends.map(({ uid }) => uid),
        ),
      );
    else life.add(watchTopGlobal(backend, season, limit, show, () => show('failed')));
  }
  // fill returns its promise, so this catch covers a failed connection and a failed friends
  // ranking. The global watch reports later failures through its own callback.
  connectBackend()
    .then(fill)
    .catch(() => show('failed'));
  return board;
}

/**
 * Whether `challenge` is given also picks the form: without it the rows are brief and have no
 * buttons. The two text states are handled first, because a string has a length too and would pass
 * as a list.
 */
export function boardHTML({ entries, ownUid }: Board, challenge?: (entry: BoardEntry) => void): Content {
  if (entries === 'loading') return loadingHTML(t('ranked.common.loading'));
  if (entries === 'failed')
    return emptyState({ icon: icon('warning', 40), description: t('ranked.lb.unavailable') });
  if (!entries.length) return emptyState({ icon: icon('trophy', 48), description: t('ranked.lb.empty') });
  return entries.map((entry, place) => {
    const isMe = entry.uid === ownUid;
    // `place` counts from 0 here and is shown as place + 1. The player's own row gets no button,
    // even among the first three.
    const hasGhost = challenge && place < GHOST_PLACES && !isMe && funFlags.on('rankedGhost');
    return html`<div class=${classes('row rk-entry', isMe && 'me')}>${entryHTML(entry, place + 1, { isMe, isBrief: !challenge })}
      ${hasGhost && html`<button type="button" class="btn small rk-challenge" @click=${() => challenge(entry)}>${t('ranked.lb.challenge')}</button>`}
    </div>`;
  });
}

/** A young season's board shows the places that are still to be taken. */
export function openPlacesHTML({ entries }: Board): Content {
  // An empty board has its own message in boardHTML, so open places are added only below real
  // entries.
  if (!Array.isArray(entries) || !entries.length) return null;
  // With 4 entries this gives places 5 and 6; from 6 entries on the length is held at 0 instead of
  // going negative.
  const places = Array.from({ length: Math.max(0, LEAST_PLACES - entries.length) }, (_, index) => {
    const place = entries.length + index + 1;
    return html`<div class="row rk-open" style="--n:${index}"><b class="rk-place" data-place=${place}>${place}</b>${strangerHTML(index)}</div>`;
  });
  return html`<div class="rk-places" aria-hidden="true" data-may-cut>${places}</div>`;
}

export function showLeaderboardSheet(challenge: (entry: BoardEntry) => void): void {
  // Still undefined if the dialog draws its content while opening, so the content checks it before
  // drawing a board.
  let shown: { tab: Tab; life: Lifetime; board: Board } | undefined;
  let position = matchesThisSeason(S) ? '' : t('ranked.lb.notRanked');
  function show(tab: Tab): void {
    // Ends the old tab's life first, so that its late answers no longer redraw anything.
    shown?.life.end();
    const life = sheet.lifetime.child();
    shown = { tab, life, board: openBoard(life, tab, ROWS_IN_SHEET) };
    sheet.redraw();
  }
  function onChallenge(entry: BoardEntry): void {
    // The sheet closes before the challenge starts, so it does not stay open over what follows.
    sheet.close();
    challenge(entry);
  }
  async function findPosition(backend: Backend): Promise<void> {
    const n = await myGlobalRank(
      backend,
      seasonAt(mvNow()).id,
      rankedFoldOn() ? S.trophies : (S.rankedRp ?? 0),
    );
    position = t('ranked.lb.position', { n });
    sheet.redraw();
  }
  const tabHTML = (tab: Tab) =>
    html`<button type="button" aria-pressed=${tab === shown?.tab} @click=${() => show(tab)}>${t(`ranked.lb.${tab}`)}</button>`;
  const sheet = openDialog({
    title: t('ranked.sheet.leaderboard'),
    className: 'rk-sheet rk-standings',
    content:
      () => html`<div class="rk-choice"><div class="tabs">${tabHTML('global')}${tabHTML('friends')}</div>
      <p class="rk-position">${position}</p></div><div class="rk-list">${shown && [boardHTML(shown.board, onChallenge), openPlacesHTML(shown.board)]}</div>`,
  });
  // Has to wait until openDialog has returned, because show uses `sheet`.
  show('global');
  if (!position)
    connectBackend()
      .then(findPosition)
      .catch((error) => report('ranked.board.position', error));
}

/**
 * With the fold on there is no rank, so the emblem and division name drop out and the score shows
 * trophies instead of RP.
 */
function entryHTML(
  entry: BoardEntry,
  place: number,
  { isMe, isBrief }: { isMe: boolean; isBrief: boolean },
): Markup {
  const { uid, name, rp, trophies = 0, creature } = entry;
  const rank = rankedFoldOn() ? undefined : rpRankOf(rp);
  // A creature whose species is not known here becomes null, so the avatar is drawn without it
  // while the row stays.
  const known = creature && isSpeciesId(creature.sp) ? { ...creature, sp: creature.sp } : null;
  const score = isBrief
    ? html`${trophyIconHTML(20)}${fmtCurrency(trophies)}`
    : t('ranked.lb.trophies', { n: fmtInt(trophies) });
  // The player's own row stays a button but opens no profile. A name that comes out empty falls
  // back to a general word.
  return html`<button type="button" data-player-uid=${uid} @click=${() => isMe || MV.social.openProfile(uid)}>
    <b class="rk-place" data-place=${place}>${place}</b>${friendAvatarHTML({ ...entry, creature: known })}
    <span class="rk-who"><b>${shownName(name) || t('ranked.lb.trainer')}</b>
      <small>${dotted([isMe && t('ranked.lb.you'), rank && labelDisplay(rank.label)])}</small></span>
    ${rank && emblemHTML(rank)}
    <b class="rk-score">${rank ? t('ranked.lb.rp', { n: fmtInt(rp) }) : score}</b>
  </button>`;
}
