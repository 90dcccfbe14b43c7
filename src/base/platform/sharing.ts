// Ways for a text to leave the game.

/** False where the device has no share sheet. */
export async function openShareSheet(content: { text: string; url?: string }): Promise<boolean> {
  if (!navigator.share) return false;
  // Closing the sheet counts as a failure, and is none.
  await navigator.share({ title: 'Morvalo', ...content }).catch(() => {});
  return true;
}

/** False when the browser refuses, as for a page that is served without TLS. */
export async function copyText(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text);
    return true;
  } catch {
    return false;
  }
}
