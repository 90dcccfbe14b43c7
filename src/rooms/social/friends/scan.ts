// Reading a friend's QR code: with the shell's scanner, with the browser's camera, or else with the phone's camera app.
import './friends.css';
import type { Lifetime } from '../../../base/platform/lifetime';
import { isNativeShell, nativeBridge } from '../../../base/platform/native-bridge';
import { html } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { type Layer, openDialog, Z } from '../../../base/ui/overlays';
import { setFields } from '../../../game/core/records';
import { messageOf } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { isScannedCode } from '../../../game/meta/social/friend-codes';
import { say } from '../say';
import { openCode } from './invite-card';
import { linkOrigin } from './link-origin';

/**
 * Reads a QR code and opens the friend code in it. scan() allows one run at a time and passes the
 * text to openCode() only after isScannedCode() has accepted it. read() picks the way: the
 * bridge's scanner, else the browser's detector on a live video, else a dialog with instructions.
 * A way that ends without a code yields undefined, which scan() takes as a quiet end. The camera
 * stream is tied to the lifetime of its dialog.
 */
interface Detector {
  detect(picture: HTMLVideoElement): Promise<{ rawValue: string }[]>;
}

declare global {
  interface Window {
    /**
     * Optional because not every browser has it, so browserDetector() has to test for it first.
     */
    BarcodeDetector?: new (options: { formats: string[] }) => Detector;
  }
}

const LOOK_AGAIN_MS = { noCode: 140, failure: 420 };
const DIALOG = { id: 'friendScan', className: 'mv-question', level: Z.sheet };

let isScanning = false;

export async function scan(): Promise<void> {
  if (isScanning) return;
  isScanning = true;
  // The flag is cleared on failure too, or one error would block every later scan. It is also free
  // again before openCode() starts.
  const text = await read().finally(() => {
    isScanning = false;
  });
  if (!text) return;
  // A QR code can hold any text, so one that is not a friend code gets a message and goes no
  // further.
  if (isScannedCode(text, linkOrigin())) await openCode(text);
  else say(t('qrscan.not-code'));
}

async function read(): Promise<string | undefined> {
  const native = nativeBridge()?.scanQr?.({
    hint: t('qrscan.native.hint'),
    cancel: t('qrscan.native.cancel'),
  });
  if (native) {
    // Both outcomes are turned into a result here: a cancel and a failure give undefined, and a
    // failure that speaks of permission also tells the player.
    return native.then(
      ({ text, cancelled }) => (cancelled ? undefined : text),
      (error) => void (/denied|permission/i.test(messageOf(error)) && say(t('qrscan.camera-off-app'))),
    );
  }
  const detector = browserDetector();
  if (detector) return readByCamera(detector);
  const content = () =>
    html`${icon('search', 72)}<h3>${t('friends.scan.point')}</h3><p class="sub">${t('friends.scan.hint')}</p>`;
  // Nobody waits for this dialog: read() returns at once, so a new scan can start while the
  // instructions are still open.
  openDialog({ ...DIALOG, title: t('friends.sheet.scan'), content });
  return undefined;
}

function browserDetector(): Detector | undefined {
  try {
    // Inside the native shell the web camera is not tried, even if the bridge has no scanner.
    // Browsers leave mediaDevices undefined on pages without TLS.
    const hasCamera = !isNativeShell() && navigator.mediaDevices !== undefined;
    return hasCamera && window.BarcodeDetector
      ? new window.BarcodeDetector({ formats: ['qr_code'] })
      : undefined;
  } catch {
    // Some browsers have a detector that knows no QR codes.
    return undefined;
  }
}

function readByCamera(detector: Detector): Promise<string | undefined> {
  // Made once, outside content, so that each drawing of the dialog uses the same element and keeps
  // its stream. Muted and inline, it can play on phones without going full screen.
  const video = setFields(document.createElement('video'), {
    className: 'scan-view',
    muted: true,
    playsInline: true,
  });
  return new Promise((resolve) => {
    const content = (layer: Layer) => html`${video}<p class="sub">${t('qrscan.aim')}</p>
      <button type="button" class="btn plain small" @click=${layer.close}>${t('friends.btn.cancel')}</button>`;
    const dialog = openDialog({
      ...DIALOG,
      title: t('friends.sheet.scan'),
      content,
      // Closing by hand settles the promise without a code. After a hit this is called as well,
      // but a settled promise ignores it.
      onClose: () => resolve(undefined),
    });
    // The text must be resolved before the dialog closes, or onClose would answer undefined first
    // and the code would be lost. After a failure it is that closing which settles the promise.
    lookForCode(video, detector, dialog.lifetime)
      .then(resolve, () => dialog.lifetime.ended || say(t('qrscan.camera-off-web')))
      .finally(dialog.close);
  });
}

async function lookForCode(
  video: HTMLVideoElement,
  detector: Detector,
  life: Lifetime,
): Promise<string | undefined> {
  const stream = await navigator.mediaDevices.getUserMedia({
    video: { facingMode: 'environment' },
    audio: false,
  });
  // Also for a camera that answers after the dialog was closed.
  life.add(() => {
    // Stopping the tracks is what switches the camera off; clearing srcObject alone would not.
    for (const track of stream.getTracks()) track.stop();
    video.srcObject = null;
  });
  // The dialog may have been closed while the browser was still asking for permission.
  if (life.ended) return undefined;
  video.srcObject = stream;
  video.play().catch(() => {});
  for (;;) {
    // A failed look becomes null and an empty one stays a list: the next look comes after 420 ms
    // or 140 ms. Neither ends the loop.
    const codes = await detector.detect(video).catch(() => null);
    if (codes?.length) return codes[0].rawValue;
    await life.wait(codes ? LOOK_AGAIN_MS.noCode : LOOK_AGAIN_MS.failure);
  }
}
