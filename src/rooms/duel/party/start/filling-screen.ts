// The seats of a party's match as they fill. Leaving it leaves the party.
import { displayName } from '../../../../base/save';
import { chosenFighter } from '../../../../base/save/duel-roster';
import { go, type Screen } from '../../../../base/ui/navigation';
import { t } from '../../../../game/core/texts';
import { fighterCount, PARTY_MODES, type PartyMode } from '../../../../game/meta/party/modes';
import { createReadyPanel, type ReadyPanel } from '../../ready';
import { ownNick } from '../../util';

/**
 * Shows the seats of a party's match on a ready panel while they fill. Entering builds the panel
 * for the chosen fighter, and each render draws it with the current count, which whoever opened
 * the screen raises.
 */
export interface FillingView {
  mode: Exclude<PartyMode, 'versus'>;
  filled: number;
}

declare module '../../../../base/ui/navigation/types' {
  interface Views {
    duosmm: FillingView;
  }
}

/**
 * Unset until the screen is first entered; until then render and afterRender do nothing.
 */
let panel: ReadyPanel | undefined;

export const fillingScreen: Screen<FillingView> = {
  enter() {
    const fighter = chosenFighter();
    panel = createReadyPanel({ ...fighter, name: ownNick(fighter.uid) || displayName(fighter) });
  },
  render: ({ arg: { mode, filled } }) =>
    panel?.html({
      kicker: t('mm.ready.kickerparty'),
      title: t(`mm.dmm.${mode}.title`),
      note: t(`mm.dmm.${mode}.tag`),
      status: t(filled < fighterCount(mode) ? 'mm.status.challengers' : 'mm.status.found'),
      seats: fighterCount(mode),
      groups: PARTY_MODES[mode].sides,
      filled,
      // Going home is enough to leave the party, because the countdown listens for navigation
      // while the seats fill.
      onCancel: () => go('home'),
    }),
  afterRender: ({ root }) => panel?.afterRender(root),
};
