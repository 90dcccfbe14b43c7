// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { installA11yClasses } from './accessibility';
import {
  applyHostSettings,
  DEFAULT_VIEWER_SETTINGS,
  onSettingsChange,
  overlayHostPrefs,
  setSetting,
  settingsFrom,
  viewerSettings,
} from './settings';

/**
 * Parses what storage really holds, past the record in memory. With nothing written yet the
 * fallback text parses to null.
 */
const stored = () => JSON.parse(localStorage.getItem('mv3d.settings') ?? 'null');

it.each([
  [null, {}],
  [7, {}],
  [
    { volume: 0.3, future: 1 },
    { volume: 0.3, future: 1 },
  ],
  [{ quality: 'ultra', camYaw: '30' }, {}],
])('stored %j gives the defaults with %j', (value, changes) => {
  expect(settingsFrom(value)).toEqual({ ...DEFAULT_VIEWER_SETTINGS, ...changes });
});

it("keeps the app's preferences in memory and stores its settings, once each", () => {
  // The switch beats the level: `musicOn: false` turns the .7 into 0. Nothing is written, so
  // storage still gives null.
  overlayHostPrefs({ musicOn: false, musicVol: 0.7 });
  expect([viewerSettings().music, stored()]).toEqual([0, null]);

  const heard = vi.fn();
  const off = onSettingsChange(heard);
  // Only the volume gets through: 1.5 is clamped to 1, the text "0.5" is no number, `haptics` is
  // true already and "huge" is no choice. One change means one call of the listener.
  applyHostSettings(JSON.parse('{ "sfxVol": 1.5, "musicVol": "0.5", "haptics": true, "textSize": "huge" }'));
  off();
  expect(heard).toHaveBeenCalledOnce();
  expect(stored()).toMatchObject({ volume: 1, music: 0, textSize: 'default' });
});

it("follows the settings with the root's classes, unless the address overrules them", () => {
  // The whole class name is compared below, so a class for reduced motion beside the text size
  // would fail the test.
  history.replaceState(null, '', '?rm=0');
  installA11yClasses();
  setSetting('reduceMotion', true);
  setSetting('textSize', 'xl');
  expect(document.documentElement.className).toBe('mv-text-xl');
});
