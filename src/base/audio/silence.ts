// Pages that make no sound of their own accord.
import { isDevelopmentPage, urlSwitch } from '../platform/address';
import { isNativeShell } from '../platform/native-bridge';

/** `sound=0` silences the page. So does a development page, unless `sound=1`. */
export function isSilentPage(): boolean {
  const asked = urlSwitch('sound');
  return asked === '0' || (asked !== '1' && isDevelopmentPage() && !isNativeShell());
}

/** The phone shells set this when they run in a simulator, whose audio is broken. */
export function isSimulator(): boolean {
  return Reflect.get(globalThis, 'MV_IS_SIMULATOR') === true;
}
