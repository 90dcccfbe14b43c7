// The search for a quick match, on the panel that every wait for players shares.
import type { Roster } from '../../../../base/net/transport';
import { goBack } from '../../../../base/ui/back/go-back';
import type { Screen } from '../../../../base/ui/navigation';
import { t } from '../../../../game/core/texts';
import { SEAT_COUNT } from '../../../../game/wire/backend/seats';
import { createReadyPanel, type ReadyPanel } from '../../ready';
import type { OwnFighter } from '../../types';
import { ownNick } from '../../util';

export interface SearchView {
  fighter: OwnFighter;
  isGroup: boolean;
  status: string;
  roster: Roster;
  secondsLeft: number | null;
}

declare module '../../../../base/ui/navigation/types' {
  interface Views {
    online: SearchView;
  }
}

/**
 * Made anew on every entry. Both drawing methods use `?.`, so a draw before the first entry shows
 * nothing instead of failing.
 */
let panel: ReadyPanel | undefined;

export const searchScreen: Screen<SearchView> = {
  enter({ arg: { fighter } }) {
    // A missing stage counts as 0. An empty nick is passed on as `undefined`, so the panel never
    // gets an empty name.
    const { sp, lvl, stage = 0, uid } = fighter;
    panel = createReadyPanel({ sp, lvl, stage, name: ownNick(uid) || undefined });
  },
  // The count of filled seats starts at 1, so an empty roster shows one seat taken and two guests
  // show three. Only `roster.guests` is counted; `roster.host` adds nothing.
  render: ({ arg: { isGroup, status, roster, secondsLeft } }) =>
    panel?.html({
      kicker: t('mm.ready.kicker'),
      title: t(isGroup ? 'mm.ready.titleparty' : 'mm.ready.title'),
      status,
      seats: SEAT_COUNT,
      filled: 1 + roster.guests.length,
      note: t('mm.ready.note'),
      countdown: secondsLeft,
      countLabel: t('mm.ready.countlabel'),
      onCancel: goBack,
    }),
  afterRender: ({ root }) => panel?.afterRender(root),
};
