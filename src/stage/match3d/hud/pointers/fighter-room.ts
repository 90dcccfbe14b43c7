// What the fighters take of the screen, with their names and badges, so that no arrow lies over them.
import type { Game3d } from '../../world/game3d';
import type { Hud } from '../main/hud';
import { type Box, overlaps } from '../screen/viewport';

/** All in pixels at scale 1. */
const ROOM = {
  /** Half the side of an arrow with its label. */
  arrow: 30,
  /** Nearer to a fighter there are its attacks. */
  fight: 70,
  /** What a name takes over a body, and to both sides of its middle. */
  overBody: 26,
  besideMiddle: 40,
  /** The badges under a body. */
  underBody: 16,
} as const;

const body: Box = { left: 0, top: 0, right: 0, bottom: 0 };

/** Adds the name, the health bar and the badges that a body has around it. */
export function withLabels(body: Box, scale: number): Box {
  const middle = (body.left + body.right) / 2;
  body.left = Math.min(body.left, middle - ROOM.besideMiddle * scale);
  body.right = Math.max(body.right, middle + ROOM.besideMiddle * scale);
  body.top -= ROOM.overBody * scale;
  body.bottom += ROOM.underBody * scale;
  return body;
}

export class FighterRoom {
  constructor(
    private readonly game: Game3d,
    private readonly hud: Hud,
  ) {}

  /** Whether an arrow here would lie on a fighter other than the own one, or behind a band of words. */
  isTaken(x: number, y: number): boolean {
    const { state, heroIdx } = this.game;
    const { overlay, viewport } = this.hud;
    const reach = ROOM.arrow * viewport.scale;
    if (overlay.hidesText(x - reach, y - reach, x + reach, y + reach)) return true;
    return state.fighters.some(({ idx }) => idx !== heroIdx && this.covers(idx, x, y, ROOM.arrow));
  }

  /** Whether a label here would stand among those who fight. */
  isInFight(x: number, y: number): boolean {
    return this.game.state.fighters.some(({ idx }) => this.covers(idx, x, y, ROOM.fight));
  }

  private covers(slot: number, x: number, y: number, room: number): boolean {
    const { game } = this;
    const { viewport } = this.hud;
    const { alive, hidden } = game.state.fighters[slot];
    if (!alive || hidden || game.fairVis[slot] === false || !viewport.bodyOf(slot, body)) return false;
    const reach = room * viewport.scale;
    return overlaps(withLabels(body, viewport.scale), x - reach, y - reach, x + reach, y + reach);
  }
}
