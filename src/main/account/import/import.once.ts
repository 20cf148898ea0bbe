// Imports the local profile into an account, unless the test kills this process first.
import { _setUserDataOverride, setActiveScope } from '../../profile/scope';
import { importLocalProfileInto } from './importLocalProfile';

const [root = '', account = ''] = process.argv.slice(2);
_setUserDataOverride(root);
setActiveScope(account);
process.stdout.write('begins\n');
await importLocalProfileInto(account);
process.exit();
