/*
 * Opens the waiting panel in a layer with 7 of 12 seats filled, so two groups of three are full
 * and the third has one seat lit; the panel is made once, outside `content`, and so keeps its
 * state over redraws.
 */
import { openLayer } from '../../../base/ui/overlays';
import type { Tour } from '../../../base/ui/testing/tour';
import { createReadyPanel } from '.';

export const TOUR: Tour = {
  'ready-panel': {
    open() {
      const panel = createReadyPanel({ sp: 'voltfox', stage: 1, lvl: 6 });
      const facts = { seats: 12, groups: [3, 3, 3, 3], filled: 7, countdown: 3, onCancel() {} };
      openLayer({
        content: () => panel.html({ ...facts, status: 'Looking for players…' }),
        afterRender: ({ el }) => panel.afterRender(el),
      });
    },
  },
};
