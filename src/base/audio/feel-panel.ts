// A developer's panel for tuning the feel while playing. Loaded only when the address contains "feel".
import './feel-panel.css';
import { entriesOf, setFields } from '../../game/core/records';
import { FEEL_DEFAULTS, type FeelNumber, feel, feelNumber } from './feel';

/**
 * Builds a panel of sliders and a haptics checkbox whose changes go straight into `feel`. The
 * controls read their values once, while being built, and do not follow changes made elsewhere.
 * That is why a reset writes the defaults and then builds the panel anew. The element's id doubles
 * as the sign that a panel is open.
 */
const PANEL_ID = 'mvFeelPanel';
/**
 * Keyed by `FeelNumber`, so a new tuning number does not compile until it has a slider here. The
 * sliders share a minimum of 0.
 */
const SLIDERS: Record<FeelNumber, { label: string; max: number; step: number }> = {
  hitstopScale: { label: 'Hitstop Scale', max: 2, step: 0.05 },
  zoomPunch: { label: 'Zoom Punch', max: 0.08, step: 0.005 },
  lookaheadPx: { label: 'Lookahead px', max: 120, step: 2 },
  sfxMaster: { label: 'SFX Master', max: 1, step: 0.05 },
  pitchJitter: { label: 'Pitch Jitter', max: 0.3, step: 0.01 },
  duckDepth: { label: 'Duck Depth', max: 0.8, step: 0.05 },
};

export function openFeelPanel(): void {
  if (document.getElementById(PANEL_ID)) return;
  const panel = setFields(document.createElement('div'), { id: PANEL_ID });
  const sliders = entriesOf(SLIDERS).map(([name]) => sliderRow(name));
  const reset = setFields(document.createElement('button'), {
    textContent: 'Reset defaults',
    onclick: () => resetAndRebuild(panel),
  });
  panel.append(
    setFields(document.createElement('b'), { textContent: 'FEEL TUNING' }),
    ...sliders,
    hapticsRow(),
    reset,
  );
  document.body.append(panel);
}

function sliderRow(name: FeelNumber): HTMLElement {
  const { label, max, step } = SLIDERS[name];
  const value = String(feelNumber(name));
  const shown = setFields(document.createElement('output'), { value });
  const slider = setFields(document.createElement('input'), {
    type: 'range',
    min: '0',
    max: String(max),
    step: String(step),
    value,
  });
  // `oninput` fires during the drag, so each step is stored and can be felt at once. A slider's
  // value is text, hence the conversion.
  slider.oninput = () => {
    feel.set(name, Number(slider.value));
    shown.value = slider.value;
  };
  return row(label, shown, slider);
}

function hapticsRow(): HTMLElement {
  // Anything but a stored `false` shows as on.
  const box = setFields(document.createElement('input'), {
    type: 'checkbox',
    checked: feel.get('hapticsOn', true) !== false,
  });
  box.onchange = () => feel.set('hapticsOn', box.checked);
  return row('Haptics on', box);
}

function resetAndRebuild(panel: HTMLElement): void {
  // `FEEL_DEFAULTS` holds only the numbers, so the haptics switch is added by hand.
  for (const [name, value] of entriesOf({ ...FEEL_DEFAULTS, hapticsOn: true })) feel.set(name, value);
  // The old panel has to go first: `openFeelPanel` returns early while its id is in the page.
  panel.remove();
  openFeelPanel();
}

/**
 * Wrapping the checkbox in its label lets a click on the text toggle it, without an id to link
 * them.
 */
function row(...parts: (string | Node)[]): HTMLElement {
  const label = document.createElement('label');
  label.append(...parts);
  return label;
}
