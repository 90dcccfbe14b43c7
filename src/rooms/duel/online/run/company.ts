// The people around a match: friends learn that it can be watched, and the player sees who does, and hears them cheer.
import type { Watcher } from '../../../../base/net/transport';
import { S } from '../../../../base/save';
import { sfxPlay } from '../../../../base/ui/feel';
import { html } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { classes } from '../../../../base/ui/page';
import { funFlags } from '../../../../game/core/flags';
import { attempt } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import { modeOf } from '../../../../game/meta/social/watch';
import { hasCap } from '../../../../game/wire/peer/capabilities';
import { social } from '../hooks';
import type { Overlay } from '../overlay';
import type { MatchRun } from './state';

/**
 * The note comes 5200 ms after the call and goes at 9200 ms, since `shown` is added to `after`.
 */
const FUN_NOTE_MS = { after: 5200, shown: 4000 };

export function joinAudience(run: MatchRun): void {
  const { net, options, style, life, overlay } = run;
  const { terms } = run.match;
  const { matchRoomId = null, talkScope } = options;
  const seatUids = options.seatUids ?? [];
  // Without a team the filter below lets nobody through and the team size is 0; in a team it
  // includes the player, so a pair gives 2.
  const team = net.players[net.mySlot]?.team;
  const mode = modeOf({
    heist: style === 'heist',
    santa: style === 'santa',
    ranked: style === 'ranked',
    party: terms.origin === 'party',
    friendly: !terms.forTrophies,
    teamSize: net.players.filter((player) => team !== undefined && player.team === team).length,
  });
  if (net.role === 'host') net.setSeats(seatUids);
  // A match that cannot be watched still announces its mode, but with `null` for the room.
  attempt('presence.battle', () =>
    social.setBattleActivity?.({ roomId: canBeWatched(run) ? matchRoomId : null, mode }),
  );
  attempt('talk.setup', () =>
    social.onLiveMatch?.({ net, mySlot: net.mySlot, seatUids, talkScope, overlay: overlay.el, life }),
  );
  if (funFlags.on('watchFriends')) followWatchers(run);
}

export function showFunMatchNote({ life, overlay }: MatchRun): void {
  const { after, shown } = FUN_NOTE_MS;
  life.after(after, () => overlay.show('note', html`<p class="net-note">${t('result.funmatch')}</p>`));
  life.after(after + shown, () => overlay.show('note', null));
}

/** The eye is there from the first watcher on; a tap opens its list. */
function showWatchers(overlay: Overlay, watchers: readonly Watcher[], isOpen = false): void {
  // A tap draws the same watchers again with the list turned over. A new set of watchers is drawn
  // without `isOpen`, so it closes an open list.
  const toggle = () => showWatchers(overlay, watchers, !isOpen);
  const names = watchers.map(({ n: name }) => html`<li>${name || t('party.member.friend')}</li>`);
  overlay.show(
    'watchers',
    html`<button type="button" class=${classes('net-eye', watchers.length > 0 && 'on')} aria-expanded=${isOpen}
        aria-label=${t('spectate.watching', { n: watchers.length })} @click=${toggle}>${icon('eye', 20)}${watchers.length}</button>
      ${isOpen && names.length > 0 && html`<ul class="panel glass">${names}</ul>`}`,
  );
}

/**
 * The order matters: a host's refusal comes before everything else, though it counts only for
 * guests and with `watchFriends` on. Outside ranked, with `spectateAny` off, only `noSpectate`
 * decides. In the remaining cases a host needs `watchesSpectators`, while a guest goes by what the
 * host can do: `delayWatch` for ranked, `spectateAny` for the others unless `partyHost` is set.
 */
function canBeWatched({ net, options, style }: MatchRun): boolean {
  const isOpenToAll = style !== 'ranked' && !funFlags.on('spectateAny');
  if (net.role === 'guest' && net.hostNoWatch && funFlags.on('watchFriends')) return false;
  if (isOpenToAll) return !options.noSpectate;
  if (net.role === 'host') return Boolean(options.watchesSpectators);
  return style === 'ranked'
    ? hasCap(net.hostCaps, 'delayWatch')
    : options.partyHost || hasCap(net.hostCaps, 'spectateAny');
}

function followWatchers({ net, life, overlay }: MatchRun): void {
  const isWelcome = ({ u: uid }: Watcher) => !social.isBlocked?.(uid);
  // Once true it stays true, so the eye remains with a count of 0 after the last watcher has gone,
  // but does not appear before the first.
  let hasHadWatchers = false;
  life.add(
    net.onWatchers((all) => {
      // Blocked people are taken out before anything is counted: of three watchers with one
      // blocked, both the hook and the eye get 2.
      const watchers = all.filter(isWelcome);
      hasHadWatchers ||= watchers.length > 0;
      social.setWatcherCount?.(watchers.length);
      if (hasHadWatchers) showWatchers(overlay, watchers);
    }),
  );
  life.add(
    net.onCheer((from) => {
      // Only an explicit `false` turns cheers off; a save without the setting still shows them.
      if (!isWelcome(from) || S.showEmotes === false) return;
      social.showCheer?.(net.mySlot);
      sfxPlay('pickup');
    }),
  );
}
