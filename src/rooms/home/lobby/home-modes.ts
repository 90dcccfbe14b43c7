// The modes that the lobby offers today, and the one that PLAY starts.

import { urlSwitch } from '../../../base/platform/address';
import { S, save } from '../../../base/save';
import { isLocked } from '../../../base/ui/frame/locks';
import type { Content } from '../../../base/ui/html';
import { iconImageHTML } from '../../../base/ui/markup';
import { offered } from '../../../base/ui/slots';
import { funFlags } from '../../../game/core/flags';
import { fmtInt, t } from '../../../game/core/texts';
import { RANKED_LEVEL } from '../../../game/meta/onboarding/unlocks';
import { RANKED_MIN_SPECIES } from '../../../game/meta/ranked/picks';
import { levelGateTrophies, oneRoadOn } from '../../../game/rules/economy';
import type { BattleMode } from '../../../game/rules/modes';
import { featuredEvent, rotation } from '../../../game/rules/rotation';
import { enabledModes } from '../battle-menu/modes';

/**
 * The part of a tile that is drawn, the same for modes and pillars.
 */
interface TileLook {
  name: string;
  icon: Content;
  color: string;
  desc?: string;
}

/**
 * Declaring pillar as undefined lets a check of tile.pillar tell the two kinds of HomeTile apart,
 * for the compiler as well as at run time.
 */
interface ModeTile extends TileLook {
  mode: BattleMode;
  pillar?: undefined;
}

/** Leads to a screen of its own instead of becoming the mode of PLAY. */
interface PillarTile extends TileLook {
  /**
   * Keys that are not battle modes, so that a pillar can be found by mode like any other tile
   * without being mistaken for something PLAY could start.
   */
  mode: '__pillar_ranked' | '__pillar_team';
  pillar: 'ranked' | 'team';
  open(): void;
}

export type HomeTile = ModeTile | PillarTile;

/**
 * Their order here is their order in the lobby. A mode in this list still has to be enabled to
 * appear.
 */
const ALWAYS_OFFERED: readonly BattleMode[] = ['quick', 'ranked', 'elite', 'heist'];
const ICON_SIZE = 34;

/**
 * With the rotation flag off, this is simply the enabled modes, without pillars. With it on, the
 * fixed modes come first, then the pillars, then the event.
 */
export function homeModeList(): HomeTile[] {
  const enabled: ModeTile[] = enabledModes();
  if (!funFlags.on('modeRotation')) return enabled;
  // Walks the wanted modes and looks each up among the enabled ones, so the result follows the
  // order asked for, and a mode that is not enabled drops out.
  const tilesOf = (modes: readonly BattleMode[]) =>
    modes.flatMap((mode) => enabled.filter((tile) => tile.mode === mode));
  // allmodes=1 in the address brings in the whole rotation instead of the one featured mode.
  const events = urlSwitch('allmodes') === '1' ? rotation() : [featuredEvent(Date.now()).mode];
  return [...tilesOf(ALWAYS_OFFERED), ...pillarTiles(), ...tilesOf(events)];
}

/** Asked anew each time: yesterday's event gives way to the first tile, even in a page left open overnight. */
export function homeTile(): ModeTile | undefined {
  const playable = homeModeList().filter((tile) => !tile.pillar);
  // The saved choice counts only while it is on offer; it is not erased when it is not. If the
  // save says elementwar and the event has moved on, the first playable tile is used, and
  // elementwar returns once it is offered again.
  return playable.find(({ mode }) => mode === S.lastHomeMode) ?? playable[0];
}

/**
 * The last resort, quick, is reached only when the list holds no playable tile.
 */
export function homeMode(): BattleMode {
  return homeTile()?.mode ?? 'quick';
}

/**
 * Stores the choice without drawing; a caller that wants the lobby to show it has to render
 * afterwards.
 */
export function setHomeMode(mode: BattleMode): void {
  S.lastHomeMode = mode;
  save();
}

/** Empty when the tile is open. */
export function modeLockHint({ pillar }: Pick<HomeTile, 'pillar'>): string {
  // Only the ranked pillar can be locked. The level is checked before the species, so a player who
  // lacks both is told about the level first.
  if (pillar !== 'ranked') return '';
  if (isLocked('ranked')) return rankedLevelHint();
  // Counts distinct species, not creatures: three of one species and one of another make 2.
  const species = new Set(S.creatures.map(({ sp }) => sp)).size;
  return species < RANKED_MIN_SPECIES ? t('modes.lock.species', { n: RANKED_MIN_SPECIES }) : '';
}

/** Where trophies make the level, no screen shows the level itself. */
function rankedLevelHint(): string {
  if (!oneRoadOn()) return t('modes.lock.level');
  return t('pcard.hint.reach-trophies', { n: fmtInt(levelGateTrophies(RANKED_LEVEL)) });
}

/**
 * A pillar exists only while some room offers its door. A missing door leaves undefined, which the
 * filter at the end removes, so ranked stays ahead of team when both are there.
 */
export function pillarTiles(): PillarTile[] {
  const [rankedDoor, friendlyDoor] = [offered('rankedDoor'), offered('friendlyDoor')];
  const ranked: PillarTile | undefined = rankedDoor && {
    mode: '__pillar_ranked',
    pillar: 'ranked',
    open: rankedDoor.open,
    icon: iconImageHTML('ranks/gold', ICON_SIZE),
    name: t('battle.menu.ranked'),
    desc: t('battle.menu.rankedDesc'),
    color: '#b07cff',
  };
  const team: PillarTile | undefined = friendlyDoor && {
    mode: '__pillar_team',
    pillar: 'team',
    open: friendlyDoor.open,
    icon: iconImageHTML('mode/team', ICON_SIZE),
    name: t('battle.menu.friendly'),
    desc: t('battle.menu.friendlyDesc'),
    color: '#4ade80',
  };
  return [ranked, team].filter((tile) => tile !== undefined);
}
