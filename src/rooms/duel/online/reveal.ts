// "Match found": the fighters of an online match, shown for a moment while its view loads.
import type { DuelNet } from '../../../base/net/transport';
import { friendOf } from '../../../base/social/state';
import { funFlags } from '../../../game/core/flags';
import { t } from '../../../game/core/texts';
import { SPECIES, TYPES } from '../../../game/rules/creatures';
import { hasCap } from '../../../game/wire/peer/capabilities';
import { type IntroCard, type IntroOptions, showRitualReveal } from '../intro';
import { ritualCardOf } from '../intro/card';
import { playCardIntro } from '../intro/cards';
import { currentTurn } from '../state';
import type { OwnFighter } from '../types';

/**
 * A host can answer for itself. A guest must ask the host's capabilities, so it gets no showcase
 * from a host that does not announce `introHold`, even with the flag on.
 */
export function introOptions(net: DuelNet): IntroOptions {
  const hostHolds = net.role === 'host' || hasCap(net.hostCaps, 'introHold');
  return { online: true, showcase: funFlags.on('introShow') && hostHolds };
}

/** A player's `uid` is an account's here. `done` is not called when the match has been left meanwhile. */
export function showMatchFoundReveal(
  players: readonly OwnFighter[],
  done: () => void,
  mySlot = -1,
  options: IntroOptions = {},
): void {
  // Taken before either reveal starts and asked again only when one has finished; this is what
  // keeps `done` from running for a match already left.
  const isCurrent = currentTurn();
  const goOn = () => isCurrent() && done();
  // With the default slot of -1 no seat matches, and no card is marked as local.
  const cards = players.map((player, seat) => cardOf(player, seat === mySlot));
  // A truthy answer means that the card intro has taken over, `goOn` included. Otherwise the
  // ritual reveal gets the same cards and the same `goOn`.
  if (playCardIntro('found', cards, { mode: 'found', ...options }, goOn)) return;
  showRitualReveal(
    cards.map(ritualCardOf),
    { top: t('mm.reveal.found'), bottom: t('mm.reveal.ready') },
    goOn,
  );
}

function cardOf(player: OwnFighter, isLocal: boolean): IntroCard {
  // `dispStage` goes before `stage`, and 1 stands in for both.
  const { sp, stage = 1, dispStage = stage, lvl, name, isBot, uid = '' } = player;
  const friend = friendOf(uid);
  const { type, name: species } = SPECIES[sp];
  const color = TYPES[type].color;
  return {
    sp,
    stage: dispStage,
    lvl,
    name: name || t('spectate.player'),
    species,
    type,
    color,
    isLocal,
    isReal: !isBot,
    card: friend?.card,
    trophies: friend?.trophies,
  };
}
