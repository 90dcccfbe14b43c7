// The screens' bodies: each is loaded once, and is there without a wait from then on.
import { faceOf } from './rooms';
import type { Screen, ViewName, Views } from './types';

const bodies: { [View in ViewName]?: Screen<Views[View]> } = {};

export function bodyOf<View extends ViewName>(
  view: View,
): Screen<Views[View]> | Promise<Screen<Views[View]>> {
  const known: Screen<Views[View]> | undefined = bodies[view];
  if (known) return known;
  const keep = (body: Screen<Views[View]>) => {
    Object.assign(bodies, { [view]: body });
    return body;
  };
  const loaded = faceOf(view).load();
  return loaded instanceof Promise ? loaded.then(keep) : keep(loaded);
}
