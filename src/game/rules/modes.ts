// The modes that the menus offer, by how a match of each is made. What the match page plays is named in `wire`.

/** The free-for-alls of ten, which differ in their stakes or in one rule of the arena. */
export const SHOWDOWN_MODES = ['quick', 'ranked', 'elite', 'elementwar', 'livingarena'] as const;

export type ShowdownMode = (typeof SHOWDOWN_MODES)[number];

/** Against bots. */
export type BattleMode = ShowdownMode | 'heist' | 'bushwar' | 'santa';

/** With a party. */
export type TeamMode = 'trio' | 'duos' | 'versus';

export function isShowdownMode(mode: string): mode is ShowdownMode {
  return SHOWDOWN_MODES.some((known) => known === mode);
}
