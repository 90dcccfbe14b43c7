// SHA-256, as lowercase hexadecimal text.

export async function digestOf(content: Blob): Promise<string> {
  const digest = await crypto.subtle.digest('SHA-256', await content.arrayBuffer());
  // Without the padding a byte of 10 would give "a" instead of "0a".
  return [...new Uint8Array(digest)].map((byte) => byte.toString(16).padStart(2, '0')).join('');
}
