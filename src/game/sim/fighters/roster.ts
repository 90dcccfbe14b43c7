// The fighters of a new match, before they are given their places.

import { pickOne, type Random } from '../../core/chance';
import { keysOf } from '../../core/records';
import { BOT_STYLES, effectiveSkill, PERSONALITIES } from '../bots/character';
import { sideStream } from '../streams';
import type { Switches } from '../switches';
import type { DuelPlayer, Fighter, MapMods } from '../types';
import { buildFighter } from './build';
import { entrantOf } from './entrant';

const UNPLACED = { x: 0, y: 0, aim: 0 };

export function buildRoster(
  players: readonly DuelPlayer[],
  seed: number,
  switches: Switches,
  mapMods?: MapMods | null,
): Fighter[] {
  const draw = sideStream(seed, 'personalities');
  return players.map(entrantOf).map((player, idx) => {
    const fighter = buildFighter(idx, player, UNPLACED, switches);
    fighter.isBot = Boolean(player.isBot);
    fighter.name = player.name;
    fighter.team = player.team;
    fighter._botSkill = player.skill;
    if (player.isBot) {
      drawCharacter(fighter, player, draw);
      scaleBySkill(fighter, effectiveSkill(fighter._botSkill), switches.funAtk);
    }
    if (mapMods?.bonusType === fighter.type) applyArenaBonus(fighter, mapMods);
    return fighter;
  });
}

/** A weak bot is slower, fires less often and hits softer. */
function scaleBySkill(bot: Fighter, skill: number, funAtk: boolean): void {
  bot.speed *= 0.66 + 0.34 * skill;
  bot.reload = funAtk ? bot.reload + 0.14 * (0.8 - 0.85 * skill) : bot.reload * (1.8 - 0.85 * skill);
  bot.projDmg = Math.round(bot.projDmg * (0.7 + 0.3 * skill));
}

function drawCharacter(bot: Fighter, player: DuelPlayer, draw: Random): void {
  bot.personality = pickOne(draw, keysOf(PERSONALITIES));
  // Drawn even when it is not used, so that naming one bot's style leaves the others as they were.
  const drawnStyle = pickOne(draw, BOT_STYLES);
  bot.botStyle = player.botStyle ?? drawnStyle;
}

function applyArenaBonus(fighter: Fighter, { atk, def, spd }: MapMods): void {
  fighter.projDmg = Math.round(fighter.projDmg * atk);
  fighter.max = Math.round(fighter.max * def);
  fighter.hp = fighter.max;
  fighter.speed *= spd;
}
