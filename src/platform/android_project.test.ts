import { execFile, spawnSync } from 'node:child_process'
import { existsSync, mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { createServer as createStore } from 'node:http'
import { type AddressInfo, createServer, type Socket } from 'node:net'
import { tmpdir } from 'node:os'
import { delimiter, dirname, join } from 'node:path'
import { text } from 'node:stream/consumers'
import { promisify } from 'node:util'
import { afterAll, expect, test } from 'vitest'
import { makeProject } from '../../scripts/android_project'
import { androidStubs } from '../../scripts/android_stubs'

const folder = mkdtempSync(join(tmpdir(), 'vomo-android-'))
afterAll(() => rmSync(folder, { recursive: true }))
const main = join(folder, 'app/src/main')
const within = (place: string) => readdirSync(place, { recursive: true }).map((file) => join(place, `${file}`))

test('a new build of the project deletes old plug-ins, keeps files that others have added, and uses no missing resource', () => {
  makeProject(folder)
  const old = 'app/src/main/java/com/vomo/OldPlugin.java'
  const own = [
    'app/google-services.json',
    'app/src/main/java/com/vomo/Own.java',
    'app/src/main/res/drawable/splash.png',
  ]
  for (const file of [old, ...own]) writeFileSync(join(folder, file), '')
  const list = join(folder, 'created_files.json')
  writeFileSync(list, JSON.stringify([old, ...JSON.parse(readFileSync(list, 'utf8'))]))
  makeProject(folder)
  expect([old, ...own].filter((file) => existsSync(join(folder, file)))).toEqual(own)
  for (const file of own) rmSync(join(folder, file))

  const resources = within(join(main, 'res')).map((file) => file.replaceAll('\\', '/'))
  const files = [join(main, 'AndroidManifest.xml'), ...resources.filter((file) => file.endsWith('.xml'))]
  const texts = files.map((file) => readFileSync(file, 'utf8')).join('')
  const named = [...texts.matchAll(/@(mipmap|drawable|xml|color|string)\/(\w+)/g)]
  const missing = named.filter(
    ([, kind, name]) =>
      !resources.some((file) => new RegExp(`/${kind}[^/]*/${name}\\.`).test(file)) &&
      !texts.includes(`<${kind} name="${name}"`) &&
      !name!.startsWith('colorPrimary') && // Capacitor's own
      name !== 'colorAccent',
  )
  expect(missing).toEqual([])
})

/** Folder with the jars of the real OkHttp. If it is set, they replace our stubs. */
const library = process.env.OKHTTP
const classes = [join(folder, 'classes'), library && join(library, '*')].filter(Boolean).join(delimiter)

/** Sends a body in parts, and prints the response's status. A part that an earlier run has left must not be sent. */
const upload = `
import com.getcapacitor.*;
public class Upload {
  static JSObject piece(String body) { return new JSObject().put("id", "test").put("body", body); }
  public static void main(String[] address) throws Exception {
    com.vomo.NetworkPlugin phone = new com.vomo.NetworkPlugin();
    phone.store(new PluginCall(piece("b2xk")));
    phone.load();
    for (String body : new String[] { "YWI=", "Y2Q=" }) phone.store(new PluginCall(piece(body)));
    PluginCall call = new PluginCall(piece("ZWY=").put("url", address[0]).put("method", "PUT").put("headers", new JSObject()));
    phone.request(call);
    System.out.println(((JSObject) call.answers.take()).values.get("status"));
    System.exit(0);
  }
}`

/** Prints the length of a page, then the type of each outcome: `JSObject` for a response, `String` for an error. */
const talk = `
import com.getcapacitor.*;
public class Talk {
  static com.vomo.NetworkPlugin phone = new com.vomo.NetworkPlugin();
  static PluginCall ask(String address, String method, String body) {
    PluginCall call = new PluginCall(new JSObject().put("id", address).put("url", address).put("method", method).put("body", body).put("headers", new JSObject().put("x", "y")));
    phone.request(call);
    return call;
  }
  public static void main(String[] port) throws Exception {
    phone.find(new PluginCall(new JSObject().put("host", "unknown.test").put("address", "127.0.0.1")));
    String address = "http://unknown.test:" + port[0];
    PluginCall page = ask(address + "/page", "GET", "");
    int length = 0;
    for (boolean isLast = false; !isLast;) {
      JSObject piece = (JSObject) page.answers.take();
      length += java.util.Base64.getDecoder().decode(piece.getString("bytes")).length;
      isLast = (boolean) piece.values.get("isLast");
    }
    String outcomes = "";
    for (String path : new String[] { "/broken", "/cancelled", "/refused" })
      outcomes += ask(address + path, "POST", "e30=").answers.take().getClass().getSimpleName() + " ";
    PluginCall silent = ask(address + "/silent", "GET", "");
    Thread.sleep(200);
    phone.cancel(new PluginCall(new JSObject().put("id", address + "/silent")));
    System.out.println(length + " " + outcomes + silent.answers.take().getClass().getSimpleName());
    System.exit(0);
  }
}`

async function startBadServer() {
  const requests: string[] = []
  const server = createServer((socket: Socket) => {
    socket.on('error', () => {})
    socket.on('data', (data) => {
      const [, request] = /^([A-Z]+ .+) HTTP/.exec(`${data}`) ?? []
      if (!request) return
      requests.push(request)
      if (request === 'POST /broken') socket.destroy()
      if (request === 'POST /cancelled') socket.end('HTTP/1.1 CANCEL \r\n\r\n')
      if (request === 'POST /refused')
        socket.end(
          `HTTP/1.1 ${requests.filter((other) => other === request).length > 1 ? 200 : 'REFUSED_STREAM'} \r\n\r\n`,
        )
      if (request === 'GET /page') socket.end(`HTTP/1.1 200 OK\r\n\r\n${'x'.repeat(600_000)}`)
    })
  })
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done))
  return { requests, port: `${(server.address() as AddressInfo).port}`, stop: () => server.close() }
}

test('the native code compiles, transfers long bodies completely, uses the address from `find`, retries only requests that the server has refused, and cancels requests', async ({
  skip,
}) => {
  if (spawnSync('javac', ['-version']).status !== 0) skip('there is no Java compiler on this machine')
  for (const [name, body] of Object.entries(androidStubs)) {
    if (library && /^ok(http3|io)\./.test(name)) continue
    const file = join(folder, 'java', `${name.replaceAll('.', '/')}.java`)
    mkdirSync(dirname(file), { recursive: true })
    writeFileSync(file, `package ${name.replace(/\.\w+$/, '')};\npublic ${body}`)
  }
  writeFileSync(join(folder, 'java/Talk.java'), talk)
  writeFileSync(join(folder, 'java/Upload.java'), upload)
  const sources = [...within(join(main, 'java')), ...within(join(folder, 'java'))].filter((file) =>
    file.endsWith('.java'),
  )
  const run = promisify(execFile)
  await run('javac', ['-cp', classes, '-d', join(folder, 'classes'), ...sources])

  const { requests, port, stop } = await startBadServer()
  const { stdout } = await run('java', ['-cp', classes, 'Talk', port])
  stop()
  // The real library can't detect a refusal over HTTP/1.1, so it doesn't retry.
  expect(stdout.trim()).toBe(`600000 String String ${library ? 'String' : 'JSObject'} String`)
  const refused = Array<string>(library ? 1 : 2).fill('POST /refused')
  expect(requests).toEqual(['GET /page', 'POST /broken', 'POST /cancelled', ...refused, 'GET /silent'])

  const store = createStore(async (request, response) =>
    response.writeHead((await text(request)) === 'abcdef' ? 201 : 400).end(),
  )
  await new Promise<void>((done) => store.listen(0, '127.0.0.1', done))
  const sent = await run('java', [
    `-Djava.io.tmpdir=${folder}`,
    '-cp',
    classes,
    'Upload',
    `http://127.0.0.1:${(store.address() as AddressInfo).port}/`,
  ])
  store.close()
  expect(sent.stdout.trim()).toBe('201')
}, 60_000)
