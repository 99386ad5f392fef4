/*
 * Checks how the desktop shell gives the page access to files through `window.zvDesktop`: saving,
 * large downloads, writing into a picked folder, the disk paths of picked or dropped files, and
 * video played from disk. Each step that opens a dialog needs its answer beforehand through
 * `answerDialog`, where null means that the user cancels. What the page gets back is then compared
 * with what lies on the disk.
 */
import { execFileSync } from 'node:child_process';
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { ownFolder, share } from './fixtures';
import { type App, launchApp } from './launchApp';

let folder: string;
let app: App;

share(launchApp, (started) => {
  app = started;
});
// A folder for each test, since several of them compare or search whole directory listings.
beforeEach(() => {
  folder = ownFolder();
});

test('a file is saved where the user says, and nowhere when he cancels', async () => {
  const save = () =>
    app.page.evaluate(() => {
      const bytes = new Uint8Array(3_000_000).fill(65);
      return window.zvDesktop!.fs.saveFile({ defaultName: 'report.pdf', bytes });
    });
  // Differs from the proposed "report.pdf" and has Arabic letters and a space, so the result shows
  // that the user's own name is used unchanged.
  const path = join(folder, 'تقرير المباراة.pdf');
  app.answerDialog(path);
  expect(await save()).toBe(path);
  expect(readFileSync(path).equals(Buffer.alloc(3_000_000, 65))).toBe(true);
  expect(app.openedDialogs().at(-1)).toMatch(/Save file.*report\.pdf.*PDF \| .*All files/);

  app.answerDialog(null);
  expect(await save()).toBe(null);
});

test('the browser itself writes large files where the user says, one after the other', async () => {
  const path = join(folder, 'التسجيل.webm');
  // The same path is used twice. The second file must replace the first: the comparison covers all
  // 70,000,000 bytes, so a leftover "a" or an appended part would fail it.
  for (const letter of ['a', 'b']) {
    app.answerDialog(path);
    await app.page.evaluate(async (letter) => {
      const { choosePlace, finish } = window.zvDesktop!.downloads!;
      // The order counts: the place is chosen before the click starts the download, and `finish`
      // is awaited before the file is read, or it might be incomplete.
      await choosePlace('live.webm');
      const href = URL.createObjectURL(new Blob([letter.repeat(70_000_000)]));
      Object.assign(document.createElement('a'), { href, download: 'live.webm' }).click();
      await finish();
    }, letter);
    expect(readFileSync(path).equals(Buffer.alloc(70_000_000, letter))).toBe(true);
  }
  // The proposed name must not turn up beside the file that the user named.
  expect(readdirSync(folder)).not.toContain('live.webm');
  app.answerDialog(null);
  expect(await app.page.evaluate(() => window.zvDesktop!.downloads!.choosePlace('live.webm'))).toBe(null);
});

test('many files go into a folder that the user picked, and into no other', async () => {
  // The two folders differ only in the case of one letter, so a check that ignores case would let
  // the wrong one through. The disk has to tell them apart as well, or the second `mkdirSync`
  // fails.
  const picked = join(folder, 'Clips');
  const other = join(folder, 'clips');
  mkdirSync(picked);
  mkdirSync(other);
  app.answerDialog(picked);
  expect(await app.page.evaluate(() => window.zvDesktop!.fs.pickSaveFolder('Clips'))).toBe(picked);

  const write = (target: string) =>
    app.page.evaluate((folder) => {
      // Three writes of one name start together. Each must end up with a name of its own, even
      // though none has finished when the next begins.
      const one = (text: string) =>
        window.zvDesktop!.fs.writeFileInFolder({
          folder,
          name: 'clip.mp4',
          bytes: new TextEncoder().encode(text),
        });
      return Promise.all([one('a'), one('b'), one('c')]);
    }, target);
  await write(picked);
  // A space sorts before a full stop, which puts "clip (1).mp4" ahead of "clip.mp4".
  expect(readdirSync(picked).sort()).toEqual(['clip (1).mp4', 'clip (2).mp4', 'clip.mp4']);
  await expect(write(other)).rejects.toThrow('Folder was not chosen by the user');
  expect(readdirSync(other)).toEqual([]);
});

test('the page learns the disk path of a file that the user picked or dropped, and of no other', async () => {
  const path = join(folder, 'first half.mp4');
  writeFileSync(path, 'video');
  const { page } = app;
  await page.evaluate(() => {
    const input = Object.assign(document.createElement('input'), { type: 'file', id: 'pick' });
    document.body.append(input);
  });
  // Playwright would send the file's content; a user's choice carries the path.
  const devtools = await page.context().newCDPSession(page);
  // The protocol addresses the input by a node id, which is found starting from the document's
  // root.
  const { root } = await devtools.send('DOM.getDocument');
  const { nodeId } = await devtools.send('DOM.querySelector', { nodeId: root.nodeId, selector: '#pick' });
  await devtools.send('DOM.setFileInputFiles', { nodeId, files: [path] });
  const paths = await page.evaluate(async () => {
    const picked = document.querySelector<HTMLInputElement>('#pick')!.files![0]!;
    const filePath = window.zvDesktop!.filePath!;
    // A File made by a script has no place on the disk, so null is expected for it.
    return [await filePath(picked), await filePath(new File(['x'], 'made.mp4'))];
  });
  expect(paths).toEqual([path, null]);

  await page.evaluate(() => {
    // Without this the browser refuses the drop, and `ondrop` would not run.
    window.ondragover = (event) => event.preventDefault();
    window.ondrop = (event) => {
      event.preventDefault();
      // The file has to be taken while the event is running, as the drag data is out of reach
      // afterwards. The promise is stored as it is, and the test awaits it later.
      const dropped = window.zvDesktop!.filePath!(event.dataTransfer!.files[0]!);
      Object.assign(window, { dropped });
    };
  });
  const data = { items: [], files: [path], dragOperationsMask: 1 };
  for (const type of ['dragEnter', 'dragOver', 'drop'] as const) {
    await devtools.send('Input.dispatchDragEvent', { type, x: 100, y: 100, data });
  }
  await page.waitForFunction(() => 'dropped' in window);
  expect(await page.evaluate(() => (window as unknown as { dropped: Promise<string> }).dropped)).toBe(path);
});

test('a long video plays from disk, jumps to its end at once and lets a canvas read its frames', async () => {
  // Unencoded, "#" would end the path within an address, and "%" would start an escape. The
  // expected address has them as %23 and %25.
  const path = join(folder, 'مباراة الأهلي 100% #1.mp4');
  // 590 seconds of red and then 10 of blue, so a frame at 595 seconds can be told from the
  // beginning by its colour.
  const source = [
    '-f',
    'lavfi',
    '-i',
    'color=red:s=320x180:r=25:d=590',
    '-f',
    'lavfi',
    '-i',
    'color=blue:s=320x180:r=25:d=10',
  ];
  // At 25 frames a second, a key frame at least every 50 frames means one every two seconds, so a
  // jump has little to decode.
  const output = [
    '-filter_complex',
    'concat=n=2',
    '-c:v',
    'libx264',
    '-preset',
    'ultrafast',
    '-g',
    '50',
    '-pix_fmt',
    'yuv420p',
  ];
  execFileSync('ffmpeg', ['-loglevel', 'error', ...source, ...output, path]);
  app.answerDialog(path);

  const seen = await app.page.evaluate(async () => {
    const picked = (await window.zvDesktop!.fs.pickVideoFile())!;
    const video = document.createElement('video');
    document.body.append(video);
    const happened = (name: string) =>
      new Promise((done) => video.addEventListener(name, done, { once: true }));
    video.setAttribute('src', picked.url);
    await happened('loadeddata');
    const startedAt = performance.now();
    // "seeked" can come before the picture does.
    const picture = new Promise<void>((shown) => {
      const look = () =>
        video.requestVideoFrameCallback((_, { mediaTime }) => (mediaTime > 590 ? shown() : look()));
      look();
    });
    video.currentTime = 595;
    await happened('seeked');
    await picture;
    const seekMs = performance.now() - startedAt;
    const context = document.createElement('canvas').getContext('2d')!;
    context.drawImage(video, 0, 0);
    // Reading pixels throws if the video counts as coming from a foreign origin. The limits of 200
    // and 50 leave room for the slight change of colour through compression.
    const [red, , blue] = context.getImageData(5, 5, 1, 1).data;
    // Both ends of the range are included, so this asks for four bytes. An MP4 file begins with a
    // size of four bytes followed by "ftyp"; an answer with the whole file would not match.
    const response = await fetch(picked.url, { headers: { Range: 'bytes=4-7' } });
    video.remove();
    return {
      picked,
      seekMs,
      isBlue: blue! > 200 && red! < 50,
      address: video.src,
      part: await response.text(),
    };
  });
  expect(seen).toMatchObject({
    picked: { path, name: 'مباراة الأهلي 100% #1.mp4', url: `zv-video://${encodeURIComponent(path)}` },
    isBlue: true,
    part: 'ftyp',
  });
  // `video.src` is the address as the browser understands it, so equality shows that it changed
  // nothing in it.
  expect(seen.address).toBe(seen.picked.url);
  expect(seen.seekMs).toBeLessThan(1000);
});
