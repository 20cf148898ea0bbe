// Rewrites files without end, until the test that started this process kills it.
import { writeFileDurable } from './durable';

const content = () => {
  const size = Math.floor(Math.random() * 100_000);
  return JSON.stringify({ size, fill: 'x'.repeat(size) });
};

const files = process.argv.slice(2);
await Promise.all(files.map((file) => writeFileDurable(file, content())));
process.stdout.write('all there');
for (const file of files) void rewrite(file);

async function rewrite(file: string): Promise<void> {
  for (;;) await writeFileDurable(file, content());
}
