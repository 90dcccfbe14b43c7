// The limits that keep the work of a step bounded, however many supers go off.

export const CAPS = {
  /** An owner's oldest minion makes room for a new one; past the total, a spawn is refused. Walls count apart. */
  minionsPerOwner: 3,
  minionsTotal: 6,
  wallPerOwner: 8,
  wallTotal: 10,
  /** Sky markers pending in the whole match. */
  markers: 10,
  /** Mines of one cast; a new cast replaces them. */
  mines: 4,
  /** Links that one fighter holds. */
  links: 3,
  /** Health of a moving and of a standing minion, as shares of its owner's. */
  roamHpFrac: 0.12,
  staticHpFrac: 0.2,
  /** Units per second by which a field may move a fighter. */
  maxStep: 220,
  /** Seconds for which a pull may root. */
  hardControl: 1,
} as const;
