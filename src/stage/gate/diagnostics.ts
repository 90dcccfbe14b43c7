// Everything that can hold 3D back, one row each, for a player who asks why. The rows are plain text, not markup.
import { type FlagName, funFlags } from '../../game/core/flags';
import { own } from '../../game/core/own';
import { MV } from '../../game/core/registry';
import { attempt, report } from '../../game/core/report';
import { t } from '../../game/core/texts';
import { config } from './config';
import { currentDevice, deviceClass, WEB_DEVICE } from './device';
import { faults, locked } from './faults';
import { persistedLog, recentNotes } from './log';
import { wants3d } from './preference';
import { lowReasons } from './restraint';
import { CRASH_LOOP_DEATHS, crashLoop, recentDeaths } from './sentinel';
import { delivery, stamp } from './store';

/**
 * Gathers the state of the 3D gate into rows of label, value and verdict, and sums them up in one
 * sentence for the settings. `diag` runs the sources in their listed order and joins their rows;
 * `status` keeps the failing rows that are not history and turns them into reasons. The labels are
 * more than text, because `status` looks them up in `REASONS` and tests them against
 * `HISTORY_ROWS`. A renamed row therefore needs the same change there.
 */
export interface DiagnosticRow {
  k: string;
  v: string;
  ok: boolean;
}

const WATCHED_FLAGS: readonly FlagName[] = [
  'render3d',
  'creature3d',
  'still3d',
  'tile3d',
  'list3d',
  'rewardart3d',
  'matchStill3d',
  'stills3d',
  'mapStills',
  'egg3d',
  'evolve3d',
  'emblem3d',
  'tutorial3d',
  'mesh3dBots',
];
const LAST = { notes: 8, logLines: 10, reports: 20 };
/**
 * Tested against kept log lines, whose wording is all there is to tell a bad one by.
 */
const BAD_NEWS = /fault|fell|fallback|classic|threw|failed|stalled/i;
/** These tell of the past, not of what holds 3D back now. */
const HISTORY_ROWS = /^(Fell back$|Last match$|Net: |Report: )/;
const AGE_IN_HOURS_FROM_MINUTES = 90;

/** How the settings say what holds 3D back. The rows themselves are for whoever helps, and stay in English. */
const REASONS = {
  Build: 'profile.set.r3dWhy.build',
  'Battle view': 'profile.set.r3dWhy.view',
  '3D chunk': 'profile.set.r3dWhy.chunk',
  Device: 'profile.set.r3dWhy.device',
  Faults: 'profile.set.r3dWhy.faults',
  'Web kills (15 min)': 'profile.set.r3dWhy.kills',
  Performance: 'profile.set.r3dWhy.performance',
  '3D creatures': 'profile.set.r3dWhy.creatures',
  '3D flags': 'profile.set.r3dWhy.flags',
} as const;

const SOURCES: readonly (() => DiagnosticRow[])[] = [
  buildRows,
  deviceRows,
  creatureRows,
  matchRows,
  pedestalRows,
  logRows,
  () => MV.match3d?.netSummary().map(({ k, v, ok }) => row(`Net: ${k}`, v, ok)) ?? [],
  reportRows,
];

export function diag(): DiagnosticRow[] {
  // Each source runs in its own `attempt`, so one that fails gives no rows and the others still
  // appear.
  return SOURCES.flatMap((source) => attempt('r3d.diag', source) ?? []);
}

export function status(): { ok: boolean; text: string } {
  const held = diag().filter(({ k, ok }) => !ok && !HISTORY_ROWS.test(k));
  if (held.length === 0) return { ok: true, text: t('profile.set.r3dReady') };
  const why = held.map(({ k, v }) => {
    const reason = own(REASONS, k);
    // A row without a translated reason shows its own English label and value.
    return reason ? t(reason, { v }) : `${k} ${v}`;
  });
  return { ok: false, text: t('profile.set.r3dHeld', { why: why.join('; ') }) };
}

function buildRows(): DiagnosticRow[] {
  return [
    row('Build', stamp() || 'no stamp (old host?)', Boolean(stamp())),
    row('Battle view', wants3d() ? '3D' : 'Classic', wants3d()),
    row('3D chunk', delivery() || 'missing', Boolean(delivery())),
  ];
}

function deviceRows(): DiagnosticRow[] {
  const { platform, model } = currentDevice() ?? WEB_DEVICE;
  const cls = deviceClass(model);
  const deaths = words(`${recentDeaths()}/${CRASH_LOOP_DEATHS}`, crashLoop() && 'overlays stay 2D');
  // The renderer may not have set a quality yet; the defaults then show `?/?`.
  const { mode = '?', level = '?', autoDecided } = MV.render?.quality ?? {};
  const holds = lowReasons().join(',');
  const pace = words(`${mode}/${level}`, autoDecided && 'auto-low remembered', holds && `HOLDS 3D: ${holds}`);
  // A missing class is a failing verdict only on iOS, the one platform where `refuseDevice`
  // requires a class.
  return [
    row('Device', `${platform} ${model || '?'} class ${cls ?? '-'}`, cls !== null || platform !== 'ios'),
    row('Faults', faultsText(), !locked()),
    row('Web kills (15 min)', deaths, !crashLoop()),
    row('Performance', pace, !holds),
  ];
}

function faultsText(): string {
  const { n, kinds, by = {} } = faults();
  // Modes with no faults and no restriction are left out. A locked mode with two faults reads
  // `ranked:2D2`, a lowered one with one fault `quick:low1`, and one that is merely counted
  // `quick:1`. The lock is tested first, so it hides the lower tier.
  const modes = Object.entries(by)
    .filter(([, ofMode]) => ofMode.n > 0 || ofMode.low || ofMode.locked)
    .map(([mode, ofMode]) => `${mode}:${(ofMode.locked && '2D') || (ofMode.low ? 'low' : '')}${ofMode.n}`);
  return words(`${n}/${config().maxFaults}`, kinds.join(','), modes.length > 0 && `[${modes.join(' ')}]`);
}

function creatureRows(): DiagnosticRow[] {
  // Undefined and zero both fail but read differently: without the seam the row says so, while an
  // empty list shows `0`.
  const species = MV.mesh3d?.species().length;
  const off = WATCHED_FLAGS.filter((flag) => !funFlags.on(flag)).join(',');
  return [
    row('3D creatures', String(species ?? 'seam missing (old host?)'), Boolean(species)),
    row('3D flags', off ? `OFF: ${off}` : 'all on', !off),
  ];
}

function matchRows(): DiagnosticRow[] {
  const why = MV.match3d?.whyClassic() ?? '';
  // The row passes when there is no match to tell of or the last one ran in 3D. The two fragments
  // match the wording of `describe`, `no decision yet` and `quick: 3D (ok, high)`, so a change of
  // text there would turn this verdict.
  return [row('Last match', why || 'none yet', !why || why.includes('no decision') || why.includes(': 3D'))];
}

function pedestalRows(): DiagnosticRow[] {
  const viewer = MV.MVPedestal3D?._active();
  // Without an active viewer there is no row at all, and with one the row always passes, being
  // information only.
  if (!viewer) return [];
  const { key, done, shown, laidOut, running, sp } = viewer;
  const facts = `${done ? 'done' : 'live'}, shown ${shown}, laid out ${laidOut}, running ${running}`;
  return [row('Pedestal viewer', `${key || '?'}: ${facts}${sp ? `, ${sp}` : ''}`, true)];
}

function logRows(): DiagnosticRow[] {
  const notes = recentNotes().slice(-LAST.notes);
  const kept = persistedLog().slice(-LAST.logLines);
  return [
    ...notes.map(({ line, times }) => row('Fell back', words(line, times > 1 && `x${times}`), false)),
    ...kept.map(({ k, t }) => row(`Log ${ageText(t)} ago`, k, !BAD_NEWS.test(k))),
  ];
}

function reportRows(): DiagnosticRow[] {
  return report
    .list()
    .slice(-LAST.reports)
    .map(({ tag, msg }) => row(`Report: ${tag}`, msg, false));
}

function ageText(at: number): string {
  // A time ahead of the clock counts as zero minutes. 89 minutes reads `89 min`, and 90 already
  // reads `2 h`, because 1.5 is rounded up.
  const minutes = Math.max(0, Math.round((Date.now() - at) / 60_000));
  return minutes < AGE_IN_HOURS_FROM_MINUTES ? `${minutes} min` : `${Math.round(minutes / 60)} h`;
}

function words(...parts: (string | false | undefined)[]): string {
  // Dropping false, undefined and empty parts lets callers write conditions inline without leaving
  // double spaces.
  return parts.filter(Boolean).join(' ');
}

function row(k: string, v: string, ok: boolean): DiagnosticRow {
  return { k, v, ok };
}
