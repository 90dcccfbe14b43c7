// `MV.viewers`: counts the menus' live 3D frames, and decides which one gives way when a new one asks.
import { register as registerModule } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { currentDevice } from '../device';
import { note } from '../log';

export interface ViewerOptions {
  kind?: string;
  iframe?: HTMLIFrameElement | null;
  release?: ((reason: string) => void) | null;
  /** Kept loaded ahead of need. */
  warm?: boolean;
  modal?: boolean;
  pri?: number;
  visible?: boolean | (() => boolean);
}

interface ViewerEntry extends Required<ViewerOptions> {
  id: number;
  /** Order of registration and of the last `touch`. */
  at: number;
}

/**
 * How many frames may be live at once on each form of device.
 */
const CAPS = { phone: 1, tablet: 2, desktop: 3 } as const;
const PRIORITY = { usual: 1, modal: 2 };
const TABLET_SIDE = 700;
const NOTE_EVERY_MS = 10_000;

const entries = new Map<number, ViewerEntry>();
const notedAt = new Map<string, number>();
/**
 * Raised before use, so no entry ever has the id 0, which `register` returns for a refusal.
 */
let lastId = 0;
/**
 * One counter for registrations and touches, so `at` orders entries by last use without ties,
 * which clock times could have.
 */
let lastTurn = 0;
/**
 * Zero means that the device's own cap applies.
 */
let forcedCap = 0;

export const viewers = {
  register,
  unregister,
  release,
  releaseAll,
  touch,
  setPri,
  teardown,
  cap,
  form,
  list,
  size: (): number => entries.size,
  _setCap(count: number): void {
    // Fractions are cut, and negative or unreadable counts become 0, which lifts the forced cap:
    // 2.7 gives 2, -1 gives 0.
    forcedCap = Math.max(0, Math.floor(count) || 0);
  },
  _reset(): void {
    entries.clear();
    notedAt.clear();
    forcedCap = 0;
  },
};

declare module '../../../game/core/registry' {
  interface Modules {
    viewers: typeof viewers;
  }
}
registerModule('viewers', viewers);

export function isLargeScreen(): boolean {
  // The shorter side is compared, so turning the device changes nothing: 1180 by 820 is large, 844
  // by 390 is not.
  return Math.min(screen.width, screen.height) >= TABLET_SIDE;
}

/** The entry's id, or 0 when there is no room: the host must then not build its frame. */
function register(options: ViewerOptions = {}): number {
  // A warm viewer counts as unseen unless its host says otherwise, so it is the first to go
  // however high its priority.
  const { iframe = null, release: onRelease = null, warm = false, modal = false, visible = !warm } = options;
  const kind = options.kind || '?';
  const pri = options.pri ?? (modal ? PRIORITY.modal : PRIORITY.usual);
  // Room is made before the entry exists, so the newcomer can never be chosen as its own victim.
  if (!makeRoom(kind, pri)) return 0;
  const id = ++lastId;
  entries.set(id, { id, kind, iframe, release: onRelease, warm, modal, pri, visible, at: ++lastTurn });
  return id;
}

/** For a host that has torn its frame down by itself. */
function unregister(id: number): boolean {
  const entry = entries.get(id);
  if (!entry) return false;
  entries.delete(id);
  announceFreed(entry, 'unregister');
  return true;
}

function release(id: number, reason = 'released'): boolean {
  const entry = entries.get(id);
  if (!entry) return false;
  // The entry goes before the host is called. A callback that unregisters or releases the same id
  // then finds nothing, and the place is announced once.
  entries.delete(id);
  attempt('viewers.release', () => entry.release?.(reason));
  // The host's callback may already have removed the frame; if it threw or left the frame
  // standing, it is taken down here.
  if (entry.iframe?.isConnected) teardown(entry.iframe);
  announceFreed(entry, reason);
  return true;
}

function releaseAll(reason = 'all', kinds?: readonly string[]): number {
  // Chosen from a copy, because releasing deletes from the map. Without `kinds` all entries are
  // taken, whereas an empty list takes none.
  const chosen = [...entries.values()].filter(({ kind }) => kinds?.includes(kind) ?? true);
  return chosen.filter(({ id }) => release(id, reason)).length;
}

function touch(id: number): void {
  const entry = entries.get(id);
  if (entry) entry.at = ++lastTurn;
}

function setPri(id: number, pri: number): boolean {
  const entry = entries.get(id);
  if (entry) entry.pri = pri;
  return entry !== undefined;
}

function teardown(frame: HTMLIFrameElement | null | undefined): boolean {
  if (!frame) return false;
  // The page is unloaded before the element goes, and a failure here does not keep the frame from
  // being removed.
  attempt('viewers.teardown', () => frame.setAttribute('src', 'about:blank'));
  frame.remove();
  return true;
}

function cap(): number {
  return forcedCap || CAPS[form()];
}

function form(): keyof typeof CAPS {
  // A known Apple model decides by itself; otherwise touch and screen size do.
  const model = currentDevice()?.model ?? '';
  if (model.startsWith('iPad')) return 'tablet';
  if (model.startsWith('iPhone')) return 'phone';
  if (!(navigator.maxTouchPoints > 0)) return 'desktop';
  return isLargeScreen() ? 'tablet' : 'phone';
}

function list() {
  return [...entries.values()].map((entry) => {
    const { id, kind, warm, modal, pri, at } = entry;
    return { id, kind, warm, modal, pri, visible: isVisible(entry), at };
  });
}

function makeRoom(kind: string, pri: number): boolean {
  const most = cap();
  // Each pass frees one place or gives up. More than one pass is needed when the cap has dropped
  // below the number of live entries.
  while (entries.size >= most) {
    const victim = victimFor(pri);
    if (!victim) {
      noteSometimes(`deny_${kind}`, `denied ${kind}: ${entries.size}/${most} live, none free`);
      return false;
    }
    release(victim.id, 'evicted');
    noteSometimes(`ev_${victim.kind}${kind}`, `released ${victim.kind} for ${kind} (cap ${most})`);
  }
  return true;
}

/** The oldest that nobody sees; else the least important of those below the newcomer. */
function victimFor(pri: number): ViewerEntry | undefined {
  const byAge = [...entries.values()].sort((one, other) => one.at - other.at);
  const unseen = byAge.find((entry) => !isVisible(entry));
  // Equal priority is not enough to evict, so a second usual viewer is denied. The sort is stable,
  // so among equally unimportant ones the oldest goes.
  return unseen ?? byAge.filter((entry) => entry.pri < pri).sort((one, other) => one.pri - other.pri)[0];
}

function isVisible({ visible }: ViewerEntry): boolean {
  // A visibility check that fails counts as visible, so the viewer is not evicted merely because
  // its state is unknown.
  return typeof visible === 'function' ? (attempt('viewers.visible', visible) ?? true) : visible;
}

/**
 * Each pairing of cause and kinds is noted at most once in ten seconds, so a host that keeps
 * asking does not fill the log.
 */
function noteSometimes(key: string, text: string): void {
  if (Date.now() - (notedAt.get(key) ?? Number.NEGATIVE_INFINITY) < NOTE_EVERY_MS) return;
  notedAt.set(key, Date.now());
  note('viewers', text);
}

function announceFreed({ kind }: ViewerEntry, reason: string): void {
  window.dispatchEvent(new CustomEvent('mv3d-viewer-freed', { detail: { kind, reason } }));
}
