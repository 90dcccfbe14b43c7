// Who the bots in a Showdown are.

/** A line-up takes the first nine of a shuffled copy. */
export const FOE_NAMES: readonly string[] =
  'Rex Luna Drake Nova Kai Zara Magnus Echo Vex Iris Onyx Pyra Cael Sable Bolt Wren Juno Rook'.split(' ');

/** Skill multipliers by seat, so that every line-up has weak and strong bots. */
export const BOT_SKILL_MIX: readonly number[] = [0.75, 1.2, 0.9, 1.1, 0.8, 1.3, 1, 0.85, 1.1];
