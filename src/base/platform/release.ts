// The release that this page belongs to. Each has a folder of its own on the server, with all of its pages.

/** What is kept for playing without a network. */
export interface ReleaseFiles {
  /** What the app and a match start with, and all other code that they may ever load. */
  first: string[];
  later: string[];
  /** Pictures and models, which keep their names from release to release. */
  looks: string[];
}

const PAGE_ADDRESS = /name="mv-page" content="([^"]+)"/;
const FOLDER = /^\/code\/[^/]+\//;

/** Takes "3d/embed.html". A development server has no releases, and its pages lie where they do in the sources. */
export function releaseUrl(path: string): string {
  const page = globalThis.document?.querySelector<HTMLMetaElement>('meta[name="mv-page"]')?.content;
  return (FOLDER.exec(page ?? '')?.[0] ?? '/') + path;
}

/** What the server has moved on to, if it has. Without a network, or from a page that isn't the game's own: nothing. */
export async function newerRelease(): Promise<string | undefined> {
  if (!import.meta.env.PROD) return undefined;
  // The offline cache leaves alone what is asked for like this.
  const page = await fetch('/', { cache: 'no-store' }).then((answer) => answer.text(), String);
  const latest = PAGE_ADDRESS.exec(page)?.[1];
  return latest === releaseUrl('index.html') ? undefined : latest;
}
