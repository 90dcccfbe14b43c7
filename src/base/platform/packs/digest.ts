// SHA-256 of a container, as lowercase hexadecimal text.

export async function digestOf(container: Blob): Promise<string> {
  const digest = await crypto.subtle.digest('SHA-256', await container.arrayBuffer());
  return [...new Uint8Array(digest)].map((byte) => byte.toString(16).padStart(2, '0')).join('');
}
