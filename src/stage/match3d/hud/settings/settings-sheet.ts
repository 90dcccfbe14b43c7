// The sheet that pauses a match, or accompanies an online one. Every change goes straight into the page's settings.
import { keepTabInside } from '../../../../base/ui/overlays/focus';
import { setFields } from '../../../../game/core/records';
import { numberInSentence } from '../../../../game/core/texts';
import { hapticPulse } from '../../../kit3d/cues/haptic-pulse';
import { setSetting, viewerSettings } from '../../../kit3d/page/settings';
import { uiSound } from '../../audio/sound-bank';
import { add } from '../screen/dom';
import { matchText } from '../texts';
import { type ChoiceRow, SHEET_ROWS, type SliderRow } from './sheet-rows';
import './settings-sheet.css';

interface SheetOptions {
  title: string;
  /** `sec` gives the quieter look. */
  buttons: readonly { label: string; sec?: boolean; fn(): void }[];
}

/** Answers with what closes the sheet. */
export function openSettingsSheet(parent: HTMLElement, { title, buttons }: SheetOptions): () => void {
  const veil = add(parent, 'div', 'ov match-sheet');
  const card = add(veil, 'div', 'panel');
  card.dir = document.documentElement.dir;
  card.setAttribute('role', 'dialog');
  card.setAttribute('aria-modal', 'true');
  card.setAttribute('aria-label', title);
  add(card, 'h2', '', title);

  const list = add(card, 'div', 'sheet-rows');
  // At the top level `window.parent` is the window itself, so the two differ only inside a frame.
  const framed = window.parent !== window;
  for (const row of SHEET_ROWS.filter(({ unframedOnly }) => !(unframedOnly && framed))) {
    const line = add(list, 'div', 'sheet-row');
    const label = add(line, 'span', '', matchText(row.label));
    if (row.note) add(label, 'small', '', matchText(row.note));
    // Only choice rows have `options`, and this test also narrows the row's type for each of the
    // two builders.
    const control = 'options' in row ? addChoices(line, row) : addSlider(line, row);
    control.setAttribute('aria-label', matchText(row.label));
    control.dataset.field = row.field;
  }

  const actions = add(card, 'div', 'sheet-actions');
  for (const { label, sec, fn } of buttons) {
    // A click plays the sound and runs `fn`, but leaves the sheet open: it goes only when the
    // returned function is called.
    add(actions, 'button', `btn ${sec ? 'danger' : 'primary'}`, label).addEventListener('click', () => {
      uiSound();
      fn();
    });
  }
  // So that Enter leads back into the match, also after a click beside the controls. A focus that left the sheet would
  // leave the frame as well, and then not even Escape would reach the match.
  actions.querySelector<HTMLElement>('.primary')?.focus({ preventScroll: true });
  veil.addEventListener('keydown', (event) => keepTabInside(card, event));
  veil.addEventListener('mousedown', (event) => {
    if (event.target instanceof Element && !event.target.closest('button, input')) event.preventDefault();
  });
  // The card and its controls lie inside the veil, so this takes the whole sheet away, and a
  // second call does nothing.
  return () => veil.remove();
}

function addSlider(line: HTMLElement, { field }: SliderRow): HTMLElement {
  const slider = add(line, 'input', 'slider');
  setFields(slider, { type: 'range', min: '0', max: '100', step: '1' });
  // The setting is a share from 0 to 1 and the slider counts whole percents. Rounding is needed
  // because 0.29 * 100 gives 28.999999999999996.
  slider.value = String(Math.round(viewerSettings()[field] * 100));
  // The fill is read back from the settings, so it must be drawn after `setSetting`.
  const showFill = () => slider.style.setProperty('--v', String(viewerSettings()[field]));
  // `input` fires all through a drag, so the setting follows the thumb, while `change` waits for
  // the release and gives one sound per drag.
  slider.addEventListener('input', () => {
    setSetting(field, Number(slider.value) / 100);
    showFill();
  });
  slider.addEventListener('change', () => uiSound());
  showFill();
  return slider;
}

function addChoices(line: HTMLElement, { field, options }: ChoiceRow): HTMLElement {
  const group = add(line, 'div', 'tabs');
  group.setAttribute('role', 'group');
  const markChosen = () => {
    // Buttons are matched to options by position, so the group may hold nothing but the option
    // buttons, in the order of `options`.
    for (const [index, [value]] of options.entries())
      group.children[index].setAttribute('aria-pressed', String(value === viewerSettings()[field]));
  };
  for (const [value, label] of options) {
    add(
      group,
      'button',
      '',
      label ? matchText(label) : `${numberInSentence(Number(value))}x`,
    ).addEventListener('click', () => {
      // This comes before `markChosen`, which reads the settings again to find the pressed button.
      setSetting(field, value);
      uiSound();
      hapticPulse('light');
      markChosen();
    });
  }
  markChosen();
  return group;
}
