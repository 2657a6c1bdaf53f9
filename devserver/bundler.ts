import { request as send, type IncomingMessage, type Server, type ServerResponse } from 'node:http';

/** Passes a request on to the bundler, which serves the app while somebody works on it. */
export function askBundler(
  address: string,
  message: IncomingMessage,
  body: Buffer,
  response: ServerResponse,
): void {
  const { method, headers } = message;
  const forwarded = send(address + message.url, { method, headers }, (answer) => {
    response.writeHead(answer.statusCode ?? 502, answer.headers);
    answer.pipe(response);
  });
  forwarded.on('error', () => response.destroy());
  forwarded.end(body);
}

/** Live reload speaks over a socket, which has to reach the bundler too. */
export function connectBundler(
  address: string,
  server: Server,
  isServed: (message: IncomingMessage) => boolean,
): void {
  server.on('upgrade', (message, socket, head) => {
    if (!isServed(message)) {
      socket.destroy();
      return;
    }
    const forwarded = send(address + message.url, { headers: message.headers });
    forwarded.on('upgrade', (answer, remote) => {
      const headers = Object.entries(answer.headers).map(([name, value]) => `${name}: ${value}`);
      socket.write(['HTTP/1.1 101 Switching Protocols', ...headers, '', ''].join('\r\n'));
      remote.write(head);
      remote.pipe(socket).pipe(remote);
      remote.on('error', () => socket.destroy());
      socket.on('error', () => remote.destroy());
    });
    forwarded.on('response', () => socket.destroy());
    forwarded.on('error', () => socket.destroy());
    forwarded.end();
  });
}
