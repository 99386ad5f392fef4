/** What the window shows while the browser is being prepared: the application's colour and its mark, never white. */
export const START_PATH = '/zv-start';

export const START_PAGE = `<!doctype html>
<html style="background:#0b1220">
<meta charset="utf-8"><title>Brellik System</title>
<link rel="icon" href="/brand/brellik-mark.png?v=8">
<style>
body{margin:0;height:100vh;display:grid;place-items:center}
i{width:40px;height:40px;border-radius:50%;border:3px solid #1e293b;border-top-color:#38bdf8;animation:t 1s linear infinite}
@keyframes t{to{transform:rotate(1turn)}}
</style>
<i></i>
`;
