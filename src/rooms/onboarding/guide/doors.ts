// What is still locked, what has just opened, and the marks on the page that say so.

import { S } from '../../../base/save';
import { setStyle } from '../../../base/ui/dom-writes';
import { sanctuaryIsHome } from '../../../base/ui/frame/locks';
import { currentView, hasView, menusAreShown, render } from '../../../base/ui/navigation';
import type { Offers } from '../../../base/ui/slots';
import { setFields } from '../../../game/core/records';
import { t } from '../../../game/core/texts';
import { guidanceOf, isLedTo, STAGE } from '../../../game/meta/onboarding/record';
import { firstBattleIsPending, firstMatchIsPending } from '../../../game/meta/onboarding/stages';
import { isTab, newlyOpened, noteOpened, type UnlockKey } from '../../../game/meta/onboarding/unlocks';
import { advance, isLean, locked } from '../needs';

export const locks: Offers['locks'] = {
  isLocked: (feature) => locked().includes(feature),
  allowsTab: (view) => !locked().some((key) => key === view && isTab(key, sanctuaryIsHome())),
};

let drawnFor = '';
/** The tab whose mark the player has had before them in the lobby. */
let markSeen: string | undefined;

/** Brings the page up to date, and answers with what has opened since the last time. */
export function syncDoors(): UnlockKey[] {
  const opened = newlyOpened(S, sanctuaryIsHome());
  const present = opened.filter((key) => key !== 'sanctuary' || hasView(key));
  const tabs = present.filter((key) => isTab(key, sanctuaryIsHome()));
  if (opened.length) advance((save) => noteOpened(save, opened, tabs));
  noteVisit();
  markFreshTabs();
  redrawOnChange();
  return present;
}

function redrawOnChange(): void {
  const isNext = firstMatchIsPending(S) || (isLedTo(S, STAGE.victory) && S.tutorialDone);
  const isFirst = isNext || firstBattleIsPending(S);
  const signature = [isFirst, isNext, ...locked()].join();
  if (signature === drawnFor) return;
  drawnFor = signature;
  document.documentElement.classList.toggle('ftl-first', isFirst);
  document.documentElement.classList.toggle('ftl-next', isNext);
  render();
}

function noteVisit(): void {
  const record = guidanceOf(S);
  const view = currentView();
  if (view === 'world' && record && !record.worldSeen)
    advance(() => setFields(S.ftue2 ?? {}, { worldSeen: true }));
  unmark(view);
}

/** Lean, one tab is marked at a time, for one stay in the lobby. */
function markFreshTabs(): void {
  const isInLobby = currentView() === 'home' && menusAreShown();
  if (markSeen && !isInLobby) unmark(markSeen);
  const fresh = Object.keys(guidanceOf(S)?.fresh ?? {});
  markSeen = isLean() && isInLobby ? fresh[0] : undefined;
  const marked = (isLean() ? fresh.slice(0, 1) : fresh).join(' ');
  const page = document.documentElement;
  if (marked === (page.dataset.f2new ?? '')) return;
  if (marked) page.dataset.f2new = marked;
  else delete page.dataset.f2new;
  if (isLean()) setStyle(page, '--f2-newtag', JSON.stringify(t('ftue.new')));
}

function unmark(tab: string): void {
  if (guidanceOf(S)?.fresh?.[tab]) advance((save) => delete save.ftue2?.fresh?.[tab]);
}
