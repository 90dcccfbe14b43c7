// Emotes and cheers in an online match: who is heard, who is muted, and how often the player may speak.
import './talk.css';
import type { DuelNet } from '../../../base/net/transport';
import type { Lifetime } from '../../../base/platform/lifetime';
import { S } from '../../../base/save';
import { isBlocked, social } from '../../../base/social/state';
import { haptic } from '../../../base/ui/feel';
import { funFlags } from '../../../game/core/flags';
import { t } from '../../../game/core/texts';
import { shownName } from '../../../game/meta/social/trainer';
import { Bubbles } from './bubbles';
import { EMOTES } from './emotes';
import { type HeardSeat, mountWheel } from './wheel';

/**
 * Runs the emotes of one match: startTalk listens to the net, shows what may be heard and mounts
 * the wheel for a player. The heard map ties the parts together, since hear fills it, the wheel
 * lists its seats and mute flips the flag in the same seat object. showCheer draws on the bubbles
 * of the latest startTalk and does nothing before the first.
 */
interface Match {
  net: Pick<DuelNet, 'onEmote' | 'sendEmote' | 'players'>;
  /** -1 for a spectator. */
  mySlot: number;
  seatUids: readonly (string | null)[];
  talkScope?: string;
  overlay: HTMLElement;
  life: Lifetime;
}

const RATE_MS = 2000;

let bubbles: Bubbles | undefined;
/** The matches of one series share their mutes. */
let scope: { key?: string; heard: Map<number, HeardSeat> } = { heard: new Map() };

export function startTalk({ net, mySlot, seatUids, talkScope, overlay, life }: Match): void {
  if (life.ended) return;
  // A missing talkScope counts as new even after another missing one, so mutes carry over only
  // between equal, non-empty keys.
  if (!talkScope || talkScope !== scope.key) scope = { key: talkScope, heard: new Map() };
  const { heard } = scope;
  const shown = new Bubbles(overlay, life);
  // Set before the flag is checked, so cheers still have their bubbles while emotes are off.
  bubbles = shown;
  if (!funFlags.on('emotes')) return;

  function hear(slot: number, index: number): void {
    const [uid, emote] = [seatUids[slot], EMOTES.at(index)];
    // Until the block list is here, anyone might be on it.
    if (!emote || (uid && (isBlocked(uid) || (social.account && !social.blockReady)))) return;
    const name = net.players[slot]?.name;
    const seat = heard.get(slot) ?? {
      slot,
      name: name ? shownName(name) : t('spectate.player'),
      isMuted: false,
    };
    // Noted even when the emote is not shown, so a muted seat stays in the list and can be
    // unmuted.
    heard.set(slot, seat);
    if (S.showEmotes !== false && !seat.isMuted) shown.say(slot, emote);
  }

  function pick(index: number): void {
    shown.say(mySlot, EMOTES[index]);
    net.sendEmote(index);
    haptic('light');
  }

  function mute(seat: HeardSeat): void {
    seat.isMuted = !seat.isMuted;
    if (seat.isMuted) shown.drop(seat.slot);
  }

  life.add(net.onEmote(hear));
  // A spectator, at -1, hears emotes but gets no wheel.
  if (mySlot >= 0) mountWheel(overlay, life, { heard, pick, mute, restMs: RATE_MS });
}

export function showCheer(slot: number): void {
  bubbles?.cheer(slot);
}
