import { CharacterSchema } from '#shared/character';
import { IdSchema, withinReason } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../ipc/handle';
import { scopedChange } from '../profile/barrier';
import { getCharacter, listCharacters } from './characters';
import { checkCreateQuota } from './creationQuota';
import { removeForUser, resetMemoryForCharacter } from './removal';
import { restoreForUser, saveForUser } from './saveForUser';

const { chars } = IpcChannel;
handle(chars.list, [], () => listCharacters());
handle(chars.get, [IdSchema], (id) => getCharacter(id));
handle(chars.save, [withinReason(CharacterSchema)], scopedChange(saveForUser));
handle(chars.delete, [IdSchema], scopedChange(removeForUser));
handle(chars.restoreDefault, [IdSchema], scopedChange(restoreForUser));
handle(chars.resetMemory, [IdSchema], scopedChange(resetMemoryForCharacter));
handle(chars.checkCreateQuota, [], checkCreateQuota);
