// `MV.ui`: the kit for code that sees only the registry, such as a frame. Everything else imports what it needs.
import { esc } from '../../game/core/escape';
import { register } from '../../game/core/registry';
import { mvHaptic } from '../platform/haptics';
import { motionScale, reducedMotion } from './feel/motion';
import { fmtCurrency } from './format';
import { header1On, screenHeader, walletHTML } from './markup/headers';
import {
  closeOverlay,
  confirmDialog,
  layer,
  leave,
  modal,
  openSheet,
  toast,
  trapFocus,
  watchSheet,
  Z,
} from './overlays';

export const ui = {
  Z,
  esc,
  haptic: mvHaptic,
  fmtCurrency,
  reducedMotion,
  motionScale,
  screenHeader,
  header1On,
  walletHTML,
  modal,
  layer,
  sheet: openSheet,
  confirm: confirmDialog,
  close: closeOverlay,
  toast,
  leave,
  openModal: trapFocus,
  watchSheet,
};

declare module '../../game/core/registry' {
  interface Modules {
    ui: typeof ui;
  }
}
register('ui', ui);
