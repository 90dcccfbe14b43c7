// Big claim cards and reveals take their turns here. A turn ends when its layer goes, whoever takes it away.
import { type Layer, topLayer } from '../../../base/ui/overlays';
import { attempt } from '../../../game/core/report';

interface Turn {
  open(): Layer;
  /** Gives a dialog that is open a while to close first. */
  isPatient?: boolean;
  /** Runs once, also when the layer could not be opened. */
  done?(): void;
}

const PATIENCE = { lookEveryMs: 250, atMostMs: 6000 };

const turns: Turn[] = [];

export function queueTurn(turn: Turn): void {
  turns.push(turn);
  if (turns.length === 1) begin(turn);
}

/** A layer whose element is torn out of the page is closed, or it would hold the page and the queue for good. */
export function closeWhenRemoved(layer: Layer): void {
  const observer = new MutationObserver(() => layer.el.isConnected || layer.close());
  layer.lifetime.keep(observer).observe(document.body, { childList: true });
}

function begin(turn: Turn, waitedMs = 0): void {
  if (turn.isPatient && topLayer() && waitedMs < PATIENCE.atMostMs) {
    setTimeout(() => begin(turn, waitedMs + PATIENCE.lookEveryMs), PATIENCE.lookEveryMs);
    return;
  }
  const layer = attempt('claim.open', turn.open);
  // Not at once: the layer must be gone, and whoever closes all layers be done, before the next one opens.
  const end = () => setTimeout(() => finish(turn));
  if (layer) {
    closeWhenRemoved(layer);
    layer.lifetime.add(end);
  } else end();
}

function finish(turn: Turn): void {
  attempt('claim.collect', () => turn.done?.());
  turns.shift();
  if (turns.length) begin(turns[0]);
}
