// Coming back to the sanctuary: the map is made or brought up to date, and what was earned meanwhile is collected.
import { mvNow } from '../../../base/platform/clock';
import { commit, S } from '../../../base/save';
import { collectAll } from '../../../game/meta/sanctuary/collecting';
import { enterSanctuary } from '../../../game/meta/sanctuary/entering';
import { lendTextMeasure } from '../common/text-width';
import type { Arrival } from './layers';

export function arrive(): Arrival {
  const now = mvNow();
  const lastVisitMs = S.sanctuary?.lastVisitMs ?? 0;
  lendTextMeasure();
  const entered = commit((save) => {
    const result = enterSanctuary(save, now, Math.random);
    if (save.sancMap?.tutStep === 0) save.sancMap.tutStep = 1;
    return result;
  });
  const collected = commit((save) => collectAll(save, now, Math.random));
  return {
    lastVisitMs,
    collected: collected.ok ? collected : null,
    lacksRoomForNursery: entered.ok && entered.noRoom,
  };
}
