// Coming back to the sanctuary: the map is made or brought up to date, and what was earned meanwhile is collected.
import { mvNow } from '../../../base/platform/clock';
import { commit, S } from '../../../base/save';
import { rnd } from '../../../base/ui/chance';
import { collectAll } from '../../../game/meta/sanctuary/collecting';
import { enterSanctuary } from '../../../game/meta/sanctuary/entering';
import { connectTextMeasure } from '../../../game/meta/sanctuary/footprints';
import { labelFont, textWidth } from '../common/text-width';
import type { Arrival } from './layers';

export function arrive(): Arrival {
  const now = mvNow();
  const lastVisitMs = S.sanctuary?.lastVisitMs ?? 0;
  connectTextMeasure((text, fontSize) => textWidth(labelFont(fontSize), text));
  const entered = commit((save) => {
    const result = enterSanctuary(save, now, rnd);
    if (save.sancMap?.tutStep === 0) save.sancMap.tutStep = 1;
    return result;
  });
  const collected = commit((save) => collectAll(save, now, rnd));
  return {
    lastVisitMs,
    collected: collected.ok ? collected : null,
    lacksRoomForNursery: entered.ok && entered.noRoom,
  };
}
