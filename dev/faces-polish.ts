import { chromium } from 'playwright-core';
import { createHash } from 'node:crypto';
const { drawFace } = await import('../src/renderer/src/components/pixelFace.ts');
const names = ['Juk','Mira','Oru','Ann','Leo','夜更','Sasha','Tom','Nia','Ivo','Bea','Kai','Zoe','Max','Uma','Finn','Ida','Rex','Lua','Noor','Pip','Ravi','Suki','Theo','Vera','Wren','Yuri','Zeno','Cleo','Dara','Elio','Fay','Gus','Hana','Iris','Jet','Kira','Lox','Momo','Nox','Opal','Pax','Quin','Rio','Sol','Tess','Ugo','Vic'];
const id = (n: string) => { if (n === 'Juk') return '07d3f8c3-06cd-465e-aadd-a704b22f66c9'; const h = createHash('sha1').update(n).digest('hex'); return `${h.slice(0,8)}-${h.slice(8,12)}-4${h.slice(13,16)}-a${h.slice(17,20)}-${h.slice(20,32)}`; };
const faces = names.map((n) => [n, drawFace(id(n) + n)]);
const b = await chromium.launch({ executablePath: '/usr/bin/chromium', args: ['--no-sandbox'] });
const p = await b.newPage({ viewport: { width: 1256, height: 1130 } });
await p.setContent('<body style="margin:8px;background:#151a24;color:#ccc;font:11px sans-serif;display:flex;flex-wrap:wrap;gap:8px">');
await p.evaluate('globalThis.__name = (f) => f');
await p.evaluate((faces: any) => {
  for (const [n, rows] of faces) {
    const make = (w: number, h: number, round: boolean) => { const c = document.createElement('canvas'); c.width = rows[0].length; c.height = rows.length; const g = c.getContext('2d')!; rows.forEach((r: any, y: number) => r.forEach((k: string, x: number) => { g.fillStyle = k; g.fillRect(x, y, 1, 1); })); c.style.cssText = `width:${w}px;height:${h}px;object-fit:cover;object-position:50% 100%;image-rendering:pixelated;${round ? 'border-radius:50%' : 'border-radius:10px'}`; return c; };
    const d = document.createElement('div'); const s = document.createElement('div'); s.style.cssText = 'display:flex;gap:6px;align-items:center;margin-top:4px';
    s.append(make(24, 24, true), make(34, 34, true), n); d.append(make(96, 128, false), s); document.body.append(d);
  }
}, faces);
await p.screenshot({ path: process.argv[2] ?? 'faces.png', fullPage: true });
await b.close();
