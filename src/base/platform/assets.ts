// The one place that turns the path of a file under public/ into the address it is fetched from.

type Redirect = (path: string) => string | undefined;

let redirect: Redirect | undefined;

/** Takes "assets/x.webp" or "/assets/x.webp"; the answer is the same on every page. */
export function assetUrl(path: string): string {
  const fromRoot = path.replace(/^\/+/, '');
  return redirect?.(fromRoot) ?? `/${fromRoot}`;
}

/** Lets downloaded packs answer for the files they hold. Returns its end. */
export function redirectAssets(newRedirect: Redirect): () => void {
  redirect = newRedirect;
  return () => {
    redirect = undefined;
  };
}
