// The screens' bodies: each is loaded once, and is there without a wait from then on.
import { setFields } from '../../../game/core/records';
import { whenIdle } from '../../platform/idle-time';
import { faceOf, shownTabs } from './rooms';
import type { Screen, ViewName, Views } from './types';

const IDLE = { limitMs: 3000, fallbackMs: 1200 };

const bodies: { [View in ViewName]?: Screen<Views[View]> } = {};

export function bodyOf<View extends ViewName>(
  view: View,
): Screen<Views[View]> | Promise<Screen<Views[View]>> {
  const known: Screen<Views[View]> | undefined = bodies[view];
  if (known) return known;
  const keep = (body: Screen<Views[View]>) => {
    setFields(bodies, { [view]: body });
    return body;
  };
  const loaded = faceOf(view).load();
  return loaded instanceof Promise ? loaded.then(keep) : keep(loaded);
}

/** One at a time, so that the first tap on a tab waits for nothing, and finds its screen also without a network. */
export async function loadTabsAhead(quietMoment: () => Promise<void>): Promise<void> {
  for (const { view } of shownTabs()) {
    await quietMoment();
    await new Promise<void>((resolve) => whenIdle(resolve, IDLE.limitMs, IDLE.fallbackMs));
    await bodyOf(view);
  }
}
