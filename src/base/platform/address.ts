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
