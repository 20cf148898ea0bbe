// A game bot that a test controls. `script` in the world's data maps a message type or the words of
// a line to what the bot then says and does. It prints everything it receives.

let script = {
  init: [{ type: 'init-ack' }, { type: 'summon-ready' }],
  stop: ['exit'],
};

const actions = {
  exit: () => process.exit(),
  crash: () => process.nextTick(() => fail('the roof fell in')),
  hang() {
    for (;;);
  },
};

function fail(why) {
  throw new Error(why);
}

async function perform(step) {
  if (typeof step === 'number') await new Promise((resolve) => setTimeout(resolve, step));
  else if (typeof step === 'string') actions[step]();
  else process.parentPort.postMessage(step);
}

process.parentPort.on('message', async ({ data }) => {
  const time = new Date().toISOString().slice(11, -1);
  const received = JSON.stringify(data, (key, value) => (key === 'persona' ? undefined : value));
  console.log(`[${time}] [heard] ${received}`);
  if (data.type === 'init') script = { ...script, ...data.joinTarget.script };
  const answer = data.type === 'kez-chat' && [{ type: 'chat', text: `you said: ${data.text}` }];
  for (const step of script[data.text] ?? script[data.type] ?? (answer || [])) await perform(step);
});

setInterval(() => process.parentPort.postMessage({ type: 'alive' }), 200);
