// Lets the living creature on the page show its attacks, and keeps what the page needs to know of that.
import type { Lifetime } from '../../../base/platform/lifetime';
import { render } from '../../../base/ui/navigation';
import { toast } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { isRecord, setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import type { SpeciesId } from '../../../game/rules/creatures';
import { PREVIEW_KINDS, type PreviewKind } from '../../../stage/viewers/protocol/framing';

/**
 * Keeps a shared record of whether a living creature is expected on the pedestal and which attack
 * it is showing, and the page reads that record when it draws. followPreviews resets it for a
 * visit and then corrects it from timers and from events on the document. playPreview asks the
 * viewers' host to perform an attack and tells the caller whether it did. The key marks which
 * pedestal the calls and events are about.
 */
export const PEDESTAL_KEY = 'creature-detail';

const WAIT_MS = { forHost: 250, forLive: 4500, afterGone: 3000, toast: 2200 };
const RUNNING_STATES: unknown[] = ['request', 'start', 'drawn'];

export const preview: { isExpected: boolean; running?: PreviewKind; superTitle?: string } = {
  isExpected: false,
};

/** False when there is no living creature to show it. */
export function playPreview(kind: PreviewKind): boolean {
  if (isLive()) return MV.MVPedestal3D?.preview(PEDESTAL_KEY, kind) ?? false;
  // The host is asked for its reason only while the flag is on. With the flag off, no host or no
  // reason given, the note falls back to the fixed words.
  const why =
    (funFlags.on('atkPreview3d') && MV.MVPedestal3D?.previewWhy(PEDESTAL_KEY)) || 'previews are off';
  MV.render3d?.note('atkpreview', `${kind} tap fell back to 2D: ${why}`);
  return false;
}

export function followPreviews(sp: SpeciesId, lifetime: Lifetime): void {
  // This starts as a forecast, and lookAgain later replaces it with what is really live. It sets
  // the fields without drawing, unlike update, because it runs while the page is being entered.
  setFields(preview, { isExpected: mayComeAlive(sp), running: undefined, superTitle: undefined });
  if (!MV.MVPedestal3D) awaitHost(sp, lifetime);
  const lookAgain = () => update({ isExpected: isLive() });
  const hear = (type: string, react: (detail: Record<string, unknown>) => void) =>
    lifetime.listen<EventTarget, string>(document, type, (event) => {
      // Events of other pedestals, or without a proper detail, are dropped here, so the reactions
      // below need not check the key.
      if (event instanceof CustomEvent && isRecord(event.detail) && event.detail.key === PEDESTAL_KEY)
        react(event.detail);
    });
  lifetime.after(WAIT_MS.forLive, lookAgain);
  hear('mv-pedestal-live', lookAgain);
  // The running attack is cleared at once, but the expectation stays for three more seconds. A
  // viewer that comes back within that time doesn't make the page change its layout twice.
  hear('mv-pedestal-gone', () => {
    update({ running: undefined });
    lifetime.after(WAIT_MS.afterGone, lookAgain);
  });
  hear('mv-atk-preview', ({ state, kind, title }) => {
    if (state === 'fail') toast(t('creature.preview.failed'), WAIT_MS.toast);
    // Set directly, because the update that follows draws the page with the title and the running
    // attack together.
    if (state === 'start' && kind === 'super' && typeof title === 'string') preview.superTitle = title;
    // Any state outside the running ones, such as a failure, clears the running attack. So does a
    // kind that PREVIEW_KINDS doesn't know.
    update({
      running: RUNNING_STATES.includes(state) ? PREVIEW_KINDS.find((known) => known === kind) : undefined,
    });
  });
}

/** Until the viewers' host is here nobody knows, and code for pictures would be fetched in vain. */
function mayComeAlive(sp: SpeciesId): boolean {
  const isWanted = funFlags.on('atkPreview3d') && funFlags.on('creature3d');
  return isWanted && (MV.MVPedestal3D?.allowed(sp) ?? true);
}

function awaitHost(sp: SpeciesId, lifetime: Lifetime): void {
  const stop = lifetime.every(WAIT_MS.forHost, () => {
    if (!MV.MVPedestal3D) return;
    stop();
    // The forecast without a host is hopeful, so a redraw is needed only when the host turns out
    // not to allow this species.
    if (preview.isExpected !== mayComeAlive(sp)) update({ isExpected: mayComeAlive(sp) });
  });
}

function isLive(): boolean {
  return funFlags.on('atkPreview3d') && Boolean(MV.MVPedestal3D?.previewLive(PEDESTAL_KEY));
}

function update(change: Partial<typeof preview>): void {
  setFields(preview, change);
  render();
}
