// A page that ends without warning, as a crash or an empty battery ends it, and the one that is opened after it.
import { load } from '../../../base/save';
import { keys } from '../../../game/core/keys';
import { exitMatch } from '../match/exit';
import { payLeftOvers } from '../match/left-over';

/** Nothing that this page still did counts: the next one starts from what the device held at the crash. */
export async function crashAndStartAgain(settle: () => Promise<unknown>): Promise<void> {
  const isOfTab = (key: string) => key.startsWith(keys.prefixes.tabLock);
  const kept = Object.entries({ ...localStorage }).filter(([key]) => !isOfTab(key));
  exitMatch();
  await settle();
  localStorage.clear();
  for (const [key, text] of kept) localStorage.setItem(key, text);
  load();
  await payLeftOvers();
}
