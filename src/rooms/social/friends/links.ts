// Links from outside: a friend's code in the address, an app link, a tapped push. Each waits until it can be shown.
import { urlSwitch } from '../../../base/platform/address';
import { Lifetime } from '../../../base/platform/lifetime';
import { nativeBridge } from '../../../base/platform/native-bridge';
import { sessionStore } from '../../../base/platform/storage';
import { S } from '../../../base/save';
import { friendOf, social } from '../../../base/social/state';
import { menusAreShown } from '../../../base/ui/navigation';
import { offered } from '../../../base/ui/slots';
import { lobbyIsFree } from '../../../base/ui/unasked/free-screen';
import { funFlags } from '../../../game/core/flags';
import { keys } from '../../../game/core/keys';
import { MV } from '../../../game/core/registry';
import { report } from '../../../game/core/report';
import { guidanceOf, STAGE } from '../../../game/meta/onboarding/record';
import { isFriendLink } from '../../../game/meta/social/friend-codes';
import { linkOrigin } from './link-origin';

const APP_LINK = /^morvalo:\/\/(invite|ping|friends)(?:\/([\w-]{1,128}))?/i;
const LOOK = { everyMs: 500, most: 240 };
/** A link that launches the app also arrives as an event. */
const SAME_LINK_WITHIN_MS = 3000;

const handledAt = new Map<string, number>();

export function followLinks(): void {
  const { links, notifications } = nativeBridge() ?? {};
  const failed = (error: unknown) => report('push.launch', error);
  links?.onOpen(handleLink);
  links?.getLaunchUrl().then(handleLaunchLink, failed);
  notifications?.onPushTap?.(handleLink);
  notifications?.getLaunchPush?.().then((push) => handleLaunchLink(push?.link), failed);
  const code = urlSwitch('friend');
  // What a long match has kept from showing is there at the next start.
  if (code) void openFriendCode(code).then((isShown) => isShown && forgetCodeInAddress());
}

export function handleLink(link: string): void {
  if (Date.now() - (handledAt.get(link) ?? -Infinity) < SAME_LINK_WITHIN_MS) return;
  handledAt.set(link, Date.now());
  const [, kind, id = ''] = APP_LINK.exec(link) ?? [];
  if (kind) void followAppLink(kind.toLowerCase(), id);
  else if (isFriendLink(link, linkOrigin())) void openFriendCode(link);
}

/** The shell tells it again after every reload. */
function handleLaunchLink(link: string | undefined): void {
  if (!link || link === sessionStore.get(keys.session.launchLinkDone)) return;
  sessionStore.set(keys.session.launchLinkDone, link);
  handleLink(link);
}

async function followAppLink(kind: string, id: string): Promise<void> {
  if (!(await whenReady(() => social.friendsReady))) return;
  const friend = friendOf(id);
  if (kind === 'friends') MV.social.openFriends();
  else if (kind === 'invite' && id) offered('party')?.followInvite(id);
  else if (kind === 'ping' && friend) offered('party')?.showPing(id, friend.name);
}

async function openFriendCode(text: string): Promise<boolean> {
  if (!funFlags.on('friendsHub') || !(await whenReady(() => true))) return false;
  try {
    const { openCode } = await import('./invite-card');
    await openCode(text);
    return true;
  } catch (error) {
    report('friends.link', error);
    return false;
  }
}

/** Two minutes at most, not counting a new player's first steps: a friend's link is how many of them come. */
async function whenReady(isReady: () => boolean): Promise<boolean> {
  const life = new Lifetime('friends.link');
  const isGuided = () => !S.tutorialDone || (guidanceOf(S)?.stage ?? STAGE.done) < STAGE.done;
  for (let looks = 0; looks < LOOK.most; looks += isGuided() ? 0 : 1) {
    const mayOpen = isGuided() ? S.tutorialDone && lobbyIsFree() : menusAreShown();
    if (mayOpen && isReady()) return true;
    await life.wait(LOOK.everyMs);
  }
  return false;
}

function forgetCodeInAddress(): void {
  const address = new URL(location.href);
  address.searchParams.delete('friend');
  history.replaceState(history.state, '', address);
}
