// Calling a friend who is away, and the card that answers such a call.
import { connectBackend, doc, errorCodeOf, serverNow, serverTime } from '../../../../base/backend';
import { ensureAccount, friendOf, isBlocked } from '../../../../base/social';
import { readMap, writeMap } from '../../../../base/social/sent';
import { html } from '../../../../base/ui/html';
import { friendAvatarHTML } from '../../../../base/ui/markup/friend';
import { render } from '../../../../base/ui/navigation';
import { keys } from '../../../../game/core/keys';
import { finiteOr } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import { isRecord } from '../../../../game/core/records';
import { MV } from '../../../../game/core/registry';
import { t, tn } from '../../../../game/core/texts';
import { type PingPlan, type PingRecord, pingPlan } from '../../../../game/meta/party/pings';
import { shownName } from '../../../../game/meta/social/trainer';
import { toast } from '../../util';
import { isFreeToCome } from '../free';
import { showNotice } from '../stage/notice';
import { playWithFriend } from './send';

const CARD_MS = 30_000;
/**
 * The divisor for waits shown in minutes, and the limit below which verdictText speaks of seconds.
 */
const MINUTE_MS = 60_000;

/**
 * Friends whose ping is on its way. It stops a second call for the same friend, and isPinging lets
 * the sheet take the deed off the button meanwhile.
 */
const underWay = new Set<string>();

/** By what this device remembers. */
export function pingPlanFor(uid: string): PingPlan {
  return pingPlan(storedRecord(uid), serverNow());
}

export function isPinging(uid: string): boolean {
  return underWay.has(uid);
}

/**
 * The local plan is asked first, so a refusal that this device already knows of costs no request.
 * A local yes is provisional, as sendPing plans again from the stored document.
 */
export async function pingFriend(uid: string): Promise<void> {
  if (underWay.has(uid)) return;
  const name = shownName(friendOf(uid)?.name);
  underWay.add(uid);
  render();
  try {
    const planned = pingPlanFor(uid);
    const plan = planned.ok ? await sendPing(uid) : planned;
    // A null plan means there was no account: no verdict is shown, and push is not asked for.
    if (plan) toast(verdictText(plan, name));
    if (plan?.ok) MV.social.askForPush('ping');
  } catch (error) {
    toast(
      errorCodeOf(error) === 'permission-denied'
        ? t('invite.ping.recent', { name })
        : t('invite.ping.failed'),
    );
  }
  // Reached after success and failure alike, since the catch does not throw on. An entry left
  // behind would block this friend until the page is reloaded.
  underWay.delete(uid);
  render();
}

export function showPingCard(uid: string, givenName: string): void {
  const friend = friendOf(uid);
  if (!friend || isBlocked(uid) || !isFreeToCome()) return;
  const name = shownName(friend.name || givenName);
  // A call that came while the game was closed may be minutes old.
  const missed = t('invite.pingcard.missed');
  showNotice({
    id: 'pingCard',
    label: friend.online ? t('invite.pingcard.label', { name }) : `${name} · ${missed}`,
    picture: friendAvatarHTML(friend),
    words: html`<b>${name}</b><small>${friend.online ? t('invite.pingcard.text') : missed}</small>`,
    action: { label: t('invite.pingcard.invite'), press: () => void playWithFriend(uid) },
    staysMs: CARD_MS,
  });
}

/** The stored ping decides, so that a second device has no pings of its own. Null without an account. */
async function sendPing(uid: string): Promise<PingPlan | null> {
  const account = await ensureAccount();
  if (!account) return null;
  const backend = await connectBackend();
  const ref = doc('ping', uid, backend.uid);
  const last = await backend.read(ref);
  // A document without `win` counts its window from its last ping: { at: 5000, n: 1 } becomes {
  // win: 5000, n: 1, at: 5000 }.
  const record = last && { win: last.win ?? last.at, n: last.n, at: last.at };
  const plan = pingPlan(record, serverNow());
  // Undefined means that the window starts with this ping. Otherwise the old start is carried
  // along, or each ping would push the end of the window further away.
  const windowStart = plan.newWindow ? undefined : record?.win;
  if (plan.ok)
    await backend.set(ref, {
      fromName: shownName(account.name),
      at: serverTime(),
      n: plan.n,
      win: windowStart ?? serverTime(),
    });
  // After a refusal the record just read is noted, so this device learns of pings sent from
  // another one and can refuse by itself next time.
  const noted = plan.ok ? { win: windowStart ?? serverNow(), n: plan.n, at: serverNow() } : record;
  writeMap(keys.pingAt, { ...readMap(keys.pingAt), [uid]: noted });
  return plan;
}

function storedRecord(uid: string): PingRecord | null {
  const stored = own(readMap(keys.pingAt), uid);
  // The map may hold a record or a bare time. A bare 5000 is read as one ping at 5000 in a window
  // that began at 5000.
  const { win, n, at } = isRecord(stored) ? stored : { win: stored, n: 1, at: stored };
  const start = finiteOr(win, 0);
  return start ? { win: start, n: finiteOr(n, 1), at: finiteOr(at, start) } : null;
}

function verdictText({ ok, left, waitMs }: PingPlan, name: string): string {
  if (ok) return left > 0 ? tn('invite.ping.sentleft', left, { name }) : t('invite.ping.sentmax', { name });
  // Rounded up, so that nobody is told to come back too early: 90,000 ms gives 2 minutes, 59,000
  // ms gives 59 seconds, and 200 ms or less still gives 1 second.
  const wait =
    waitMs >= MINUTE_MS
      ? t('invite.ping.waitmin', { n: Math.ceil(waitMs / MINUTE_MS) })
      : t('invite.ping.waitsec', { n: Math.max(1, Math.ceil(waitMs / 1000)) });
  return t('invite.ping.wait', { name, wait });
}
