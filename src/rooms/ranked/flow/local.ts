// Matches on this device alone: the bot that steps in for a rival, and the ghost of a trainer from the board.

import { connectBackend } from '../../../base/backend';
import { commit, S } from '../../../base/save';
import { funFlags } from '../../../game/core/flags';
import { setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import {
  botSkillForRp,
  botTrainer,
  buildBotRoster,
  GHOST_UID,
  pickBotBan,
} from '../../../game/meta/ranked/bots';
import { gauntletIsWon } from '../../../game/meta/ranked/gauntlet';
import { groundOf, pickMapAvoiding } from '../../../game/meta/ranked/maps';
import { type PickRecord, rosterOf, strongestTeam } from '../../../game/meta/ranked/picks';
import type { MatchResultState } from '../../../game/meta/result-state';
import { SPECIES_IDS } from '../../../game/rules/creatures';
import { RANKED_WAIT_MS } from '../../../game/wire/backend/sizes';
import { keepPlace } from '../net/place';
import { showKOTransition, showRankedVsIntro } from '../screens/gauntlet';
import { chooseBan, chooseTeam } from './choices';
import { introduceRival } from './introduction';
import { RankedMatch, type Terms } from './match';

/**
 * Plays a ranked match with no second device. The bot and the ghost differ in how the teams come
 * about: the bot match has a stake and a ban on each side, while the ghost brings a fixed team.
 * Both then share one loop, which plays a round, records it in the match and lets the match's
 * rounds tell who fights next. The loop ends when one side has nobody left, and the match then
 * shows the result.
 */
type Venue = Pick<Terms, 'arena' | 'searchAgain'>;

const GHOST_SKILL = 1;

export async function playBot(venue: Venue): Promise<void> {
  const roster = rosterOf(S.creatures);
  const bots = buildBotRoster(roster, MV.mesh3d?.order(SPECIES_IDS) ?? SPECIES_IDS);
  const match = localMatch('bot', botTrainer(S.rankedRp ?? 0, Math.random), venue);
  keepPlace(match.life, connectBackend, { ...match.me, creatureIds: [] });
  const skill = botSkillForRp(match.me.rp);
  // Saved only after `localMatch` has picked the map, since that pick avoids the one stored here
  // before. A ghost match avoids it too, but stores none.
  commit((save) => ({ ok: Boolean(setFields(save, { rankedLastMap: match.terms.map.id })) }));
  await introduceRival(match, {
    creature: bots[0],
    subtitle: t(funFlags.on('rankedBotTag') ? 'ranked.reveal.practiceRival' : 'ranked.reveal.rankedRival'),
  });
  // Staked here without picks. `field` stakes again with the chosen team, and then the record also
  // gets its start time.
  match.stake();
  const banned = await chooseBan(match, bots, RANKED_WAIT_MS.ban);
  // The bans cross over: the bot's ban goes into the player's choice, and the player's ban into
  // the bot's team below.
  const team = await chooseTeam(match, roster, pickBotBan(roster, skill, Math.random), RANKED_WAIT_MS.draft);
  await fight(match, team, strongestTeam(bots, banned), skill);
}

export async function playGhost(
  venue: Venue,
  { name, rp }: Terms['rival'],
  ghosts: PickRecord[],
): Promise<void> {
  const match = localMatch('ghost', { uid: GHOST_UID, name: `${name} (Ghost)`, rp }, venue);
  await introduceRival(match, { creature: ghosts[0], subtitle: t('ranked.reveal.ghost') });
  await fight(
    match,
    await chooseTeam(match, rosterOf(S.creatures), null, RANKED_WAIT_MS.draft),
    ghosts,
    GHOST_SKILL,
  );
}

function localMatch(kind: 'bot' | 'ghost', rival: Terms['rival'], venue: Venue): RankedMatch {
  // `slice(2)` cuts off the leading `0.`: a random 0.5 is `0.i` in base 36 and gives `bot-i`. The
  // id is also the seed of each round.
  const id = `${kind}-${Math.random().toString(36).slice(2)}`;
  return new RankedMatch({ ...venue, id, kind, rival, map: pickMapAvoiding(id, S.rankedLastMap) });
}

async function fight(
  match: RankedMatch,
  mine: PickRecord[],
  theirs: PickRecord[],
  skill: number,
): Promise<void> {
  match.field(mine, theirs);
  // The choices may have outlasted the match, and `field` itself breaks it down when the stake
  // fails.
  if (match.life.ended) return;
  match.enterArena();
  let playRound = prepareRound(match, skill);
  await showRankedVsIntro(match.life, ...match.pair);
  for (;;) {
    match.showHud();
    const state = await playRound();
    // `recordRound` moves `pair` on, so the next round is prepared only after it. The return has
    // to come first: a side that has lost its third creature has no pick left to prepare.
    if (!match.recordRound(state, state.winner === 0))
      return match.finish(state.winner === 0 ? 'won' : 'lost');
    playRound = prepareRound(match, skill);
    await showKOTransition(match.life);
  }
}

/** Its arena loads behind whatever is shown next. The answer begins the round, and tells how it ended. */
function prepareRound(match: RankedMatch, skill: number): () => Promise<MatchResultState> {
  const { id, map } = match.terms;
  const [mine, theirs] = match.pair;
  const players = [
    { ...mine, name: match.me.name },
    { ...theirs, name: match.rival.name, isBot: true, skill },
  ];
  const ground = groundOf(map);
  // The options are handed over before anyone waits for the round. The callback below looks this
  // variable up when it is called, and so reaches the `resolve` set later.
  let onEnd: (state: MatchResultState) => void = () => {};
  const options = {
    ...ground,
    seed: id,
    biome: ground.arenaKind && `duel_${map.id}`,
    watch: { rankedBot: true },
    botsOnly: true,
    onLocalMatchEnd: (state: MatchResultState) => onEnd(state),
    // This ends the match but does not resolve the round's promise, so it does not send the loop
    // in `fight` on to another round.
    onCantPlay: () => match.breakDown(t('ranked.match.failed')),
    onAwardDue({ winner }: MatchResultState) {
      // `recordRound` has not added this round yet, so it is counted in a copy. At 2:2 with winner
      // 1 the gauntlet is lost and booked at once; `finish` books again later, but the first
      // verdict stands.
      const won = gauntletIsWon([...match.rounds, { won: winner === 0 }]);
      if (won !== undefined) match.book(won ? 'won' : 'lost');
    },
  };
  MV.DuelApp.prepareLocal(players, options);
  return () =>
    new Promise((resolve) => {
      onEnd = resolve;
      MV.DuelApp.startLocal(mine, players, options);
    });
}
