const secretName = /token|tkn|passw|pwd|secret/i

/** Shorter values would be found in innocent words. */
const minLength = 6

interface Sent {
  url: string
  data?: URLSearchParams | FormData | string
  headers?: Record<string, string>
}

function fieldsOf({ url, data, headers = {} }: Sent): [string, unknown][] {
  const inBody: [string, unknown][] =
    typeof data === 'string'
      ? [...data.matchAll(/"(\w+)":"([^"]*)"/g)].map(([, name, value]) => [name!, value])
      : [...(data ?? [])]
  return [...new URLSearchParams(url.split('?')[1]), ...Object.entries(headers), ...inBody]
}

/** Some servers repeat what they were sent. Answers a function that takes the request's secrets out of a text. */
export function secretsRemover(request: Sent): (text: string) => string {
  const secrets = fieldsOf(request)
    .filter(([name, value]) => secretName.test(name) && String(value).length >= minLength)
    .flatMap(([, value]) => [String(value), encodeURIComponent(String(value))])
  return (text) =>
    secrets
      .reduce((rest, secret) => rest.replaceAll(secret, '…'), text)
      .replace(/(\w+)=[^&\s"']+/g, (pair, name: string) => (secretName.test(name) ? `${name}=…` : pair))
}
