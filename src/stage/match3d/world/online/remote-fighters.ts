// Copies a record's fighter rows onto the viewer's fighters. A row tells only whether a timer runs, not for how long.
import { clamp } from '../../../../game/core/numbers';
import { entriesOf } from '../../../../game/core/records';
import { TIMED_STATUSES } from '../../../../game/rules/data/statuses';
import type { Fighter } from '../../../../game/sim';
import type { ShownFighter } from '../../../../game/wire/remote-view';
import { takeNumbers } from './checked';

const STATUS_ROWS = entriesOf(TIMED_STATUSES);
const BRIEF_TIMER = 0.1;
const BOOSTED_SHOT = 2;

export function copyFighter(fighter: Fighter, row: ShownFighter): void {
  const { x, y, vx, vy, aim, r, hp, max, ammo, shield, buff } = row;
  takeNumbers(fighter, { x, y, vx, vy, aim, r, hp, max, ammo, shield, buff });
  takeNumbers(fighter, {
    superCharge: row.sc,
    superMax: row.smax,
    superWindupT: row.swu,
    specialCd: row.scd,
    dashCd: row.dcd,
  });
  takeNumbers(fighter, {
    placement: row.pl,
    inBushIdx: row.bi,
    lvl: row.lv,
    respawnT: row.rt,
    shards: row.sh,
    stage: row.stage,
  });
  // The score travels too, so that the HUD and the page's own result count what the host counts.
  takeNumbers(fighter, { kos: row.ko, dmgDealt: row.dd, dmgTaken: row.dtk, maxHit: row.mh, minHp: row.mnhp });
  fighter.stage = clamp(Math.trunc(fighter.stage), 0, 2);
  fighter.dashT = row.dsh ? BRIEF_TIMER : 0;
  fighter.hitFlash = row.hf ? BRIEF_TIMER : 0;
  fighter.superActiveT = row.sa ? 1 : 0;
  fighter.reviveShieldT = row.rvs ? 1 : 0;
  fighter.superReady = Boolean(row.sr);
  fighter.alive = Boolean(row.alive);
  fighter.isBot = Boolean(row.bot);
  fighter.hidden = Boolean(row.hd);
  fighter.eliminated = Boolean(row.el);
  if (typeof row.tm === 'string' || Number.isFinite(row.tm)) fighter.team = row.tm;
  if (row.name && typeof row.name === 'string') fighter.name = row.name;
  for (const [timer, bit] of STATUS_ROWS) if (bit) fighter[timer] = row.st?.[bit] ? 1 : 0;
  fighter.nextShotMult = row.st?.ns ? BOOSTED_SHOT : 1;
  if (!row.pz) return;
  fighter.prism = 1;
  fighter.pzOverT = row.pzo ? 1 : 0;
}
