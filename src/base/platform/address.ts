// What the page's address says. Its values come from outside: check them before use.

const LOCAL_HOST_NAME = /^(localhost|127\.0\.0\.1|\[::1\]|.+\.localhost)$/;

/** The decoded value of a query switch; `null` when it is absent or there is no page. */
export function urlSwitch(name: string): string | null {
  if (typeof location === 'undefined') return null;
  return new URLSearchParams(location.search).get(name);
}

/** Players open the built game on localhost too, so the host name alone does not make a developer. */
export function isDevelopmentPage(): boolean {
  return import.meta.env.DEV && LOCAL_HOST_NAME.test(location.hostname);
}

/** A developer is spared the first ten minutes, unless the address says "ftue=1". */
export function skipsOnboarding(): boolean {
  return typeof location === 'undefined' || (isDevelopmentPage() && urlSwitch('ftue') !== '1');
}

/** A switch of this page's address or, when that lacks it, of the host page's. */
export function sharedSwitch(name: string): string | null {
  return urlSwitch(name) ?? hostSwitch(name);
}

/** The page that frames this one, when there is one and it may be read. */
export function hostWindow(): Window | undefined {
  if (typeof window === 'undefined' || window.parent === window) return undefined;
  try {
    return window.parent.location.href ? window.parent : undefined;
  } catch {
    return undefined; // a host of another origin is no host of ours
  }
}

function hostSwitch(name: string): string | null {
  const host = hostWindow();
  return host ? new URLSearchParams(host.location.search).get(name) : null;
}
