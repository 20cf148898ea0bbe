import type {
  BaseWindow,
  Dialog,
  MessageBoxOptions,
  MessageBoxReturnValue,
  OpenDialogOptions,
  OpenDialogReturnValue,
  SaveDialogOptions,
  SaveDialogReturnValue,
} from 'electron';
import { askDesktop } from './desktop';
import { named } from './lacking';
import { onceReady } from './ready';

/** Returns the options of a dialog, which come after an optional window. */
const optionsFrom = <O>(first: BaseWindow | O, second?: O): O => second ?? (first as O);

type FileDialogOptions = Pick<OpenDialogOptions, 'title' | 'defaultPath' | 'filters'>;

const flag = (name: string, value: string | undefined) => (value ? [`--${name}=${value}`] : []);

function fileChooser({ title, defaultPath, filters = [] }: FileDialogOptions): string[] {
  const patterns = filters.map(({ name, extensions }) =>
    [name, '|', ...extensions.map((extension) => `*.${extension}`)].join(' '),
  );
  return [
    'zenity',
    '--file-selection',
    '--separator=\n',
    ...flag('title', title),
    ...flag('filename', defaultPath),
    ...patterns.map((pattern) => `--file-filter=${pattern}`),
  ];
}

function showOpenDialog(
  window: BaseWindow | OpenDialogOptions,
  given?: OpenDialogOptions,
): Promise<OpenDialogReturnValue> {
  const options = optionsFrom(window, given);
  const chooser = [
    ...fileChooser(options),
    ...(options.properties?.includes('openDirectory') ? ['--directory'] : []),
    ...(options.properties?.includes('multiSelections') ? ['--multiple'] : []),
  ];
  return askDesktop('dialog.showOpenDialog', options, chooser, (output) =>
    output ? { canceled: false, filePaths: output.split('\n') } : { canceled: true, filePaths: [] },
  );
}

function showSaveDialog(
  window: BaseWindow | SaveDialogOptions,
  given?: SaveDialogOptions,
): Promise<SaveDialogReturnValue> {
  const options = optionsFrom(window, given);
  const chooser = [...fileChooser(options), '--save', '--confirm-overwrite'];
  return askDesktop('dialog.showSaveDialog', options, chooser, (output) => ({
    canceled: !output,
    filePath: output ?? '',
  }));
}

function showMessageBox(
  window: BaseWindow | MessageBoxOptions,
  given?: MessageBoxOptions,
): Promise<MessageBoxReturnValue> {
  const options = optionsFrom(window, given);
  const { message, detail, title, buttons = ['OK'], cancelId = 0 } = options;
  const text = flag('text', [message, detail].filter(Boolean).join('\n\n'));
  const chooser = [
    'zenity',
    '--question',
    '--switch',
    '--no-markup',
    ...flag('title', title),
    ...text,
    ...buttons.flatMap((button) => flag('extra-button', button)),
  ];
  return askDesktop('dialog.showMessageBox', options, chooser, (output) => {
    const response = output ? buttons.indexOf(output) : -1;
    return { response: response < 0 ? cancelId : response, checkboxChecked: false };
  });
}

const module = named('dialog', {
  showErrorBox: (title, content) => console.error(`${title}\n${content}`),
  showMessageBox,
  showOpenDialog,
  showSaveDialog,
} satisfies Partial<Dialog>);
export const dialog = onceReady('dialog', module, ['showErrorBox']);
