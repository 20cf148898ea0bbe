import { type Message, msg } from '#shared/i18n/message';
import { MC_RANGE_VARS } from '#shared/minecraft/versions';
import {
  PROVIDER_REGION_COPY,
  PROVIDER_REGION_FALLBACK_NAME,
  providerFromRegionMessage,
} from '#shared/providerRegion';
import type { Translate } from '../i18n/lang';

const BUSY = msg('The AI service is busy right now. Try again in a minute.');
const REFUSED = msg("The AI service couldn't answer just now. Try again in a moment.");
const CHATGPT_SIGN_IN = msg(
  "ChatGPT didn't accept Kez's sign-in. Continue with ChatGPT in Playtime to sign in again.",
);
const OLLAMA_NOT_RUNNING = msg("Kez can't reach Ollama. Open the Ollama app, then try again.");

/**
 * Error texts by code. They say what went wrong, and the one thing that helps. Only suggest to
 * press Launch again if a second attempt can work.
 */
export const ERROR_COPY = {
  // Starting the companion
  BOT_START_TIMEOUT: msg("Couldn't finish joining your world in time. Press Launch to try again."),
  BOT_CRASH: msg(
    'Kez stopped before it could join your world. Press Launch to try again. If it keeps happening, turn on "Show developer console" in Settings to see the reason.',
  ),
  PREFERRED_NAME_MISSING: msg(
    "Kez doesn't know your name yet. Open Settings, type it into the Name field, then press Launch again.",
  ),
  SUMMON_USERNAME_CONFLICT: msg(
    'Another companion is already there under the same name. Give one of them a different name, then try again.',
  ),
  NATIVE_MODULE_MISMATCH: msg(
    "A part of Kez doesn't match this computer. Install Kez again to fix it.",
  ),

  // Keys and the connection
  INVALID_API_KEY: msg('Your API key is missing or was rejected. Paste a working one in Playtime.'),
  LOCAL_NO_API_KEY: msg('No API key saved. Add one in Playtime, or pick another AI option there.'),
  LLM_SIGNED_OUT: msg(
    "You're no longer signed in to Kez. Sign in again, or pick another AI option in Playtime.",
  ),
  LLM_NO_CREDIT: msg(
    'Your AI service account is out of credit. Add some, or pick another AI option in Playtime.',
  ),
  LLM_MODEL_MISSING: msg(
    "The AI service doesn't offer the model picked in Playtime. Pick another one there.",
  ),
  LLM_TIMEOUT: msg(
    'The model took too long to answer. Try again, or pick a faster one in Playtime.',
  ),
  LLM_SILENT: msg(
    'The model sent nothing. Check your connection and try again, or pick a faster model in Playtime.',
  ),
  LLM_REFUSED: REFUSED,
  LLM_DECLINED: msg(
    'The AI service blocked this, maybe by mistake. If you wrote something for it, try other words.',
  ),
  RATE_LIMITED: BUSY,
  NETWORK_OFFLINE: msg('No internet connection. Reconnect and try again.'),
  KEYCHAIN_LOCKED: msg(
    "Couldn't read your saved API key from the system keychain. Paste it again in Playtime.",
  ),
  KEYCHAIN_UNAVAILABLE: msg("Your system's password store is locked. Unlock it and try again."),
  KEYCHAIN_FALLBACK_PLAINTEXT: msg(
    "Your system has no secret store. Kez will save your API key but it won't be hardware-protected.",
  ),
  PROVIDER_REGION_UNSUPPORTED: PROVIDER_REGION_COPY,
  OUT_OF_REACH: msg("Can't reach Kez right now. Check your connection and try again."),
  CERTIFICATE_DATE: msg(
    "Can't connect securely. Check your connection and this computer's date, then try again.",
  ),
  PROXY_LOGIN: msg(
    "This network's proxy asks for a password, which Kez can't enter. Try another network, or ask whoever runs this one to let Kez through.",
  ),

  // The account
  TOS_RECORD_FAILED: msg("Couldn't save that you accepted the terms. Please try again."),

  // Companions of others
  CLOUD_CHARACTER_NOT_FOUND: msg('Character not found.'),

  // Files
  ENOSPC: msg("This computer's disk is full: make some room first."),

  // Minecraft worlds
  LAN_NOT_OPEN: msg(
    "We can't see an open LAN world. In Minecraft, press Esc, choose Open to LAN, then click Start LAN World.",
  ),
  KICKED: msg(
    'This world sent your companion away: someone removed them, it is full, or it only lets in certain players. If they may come back, press Launch.',
  ),
  LAN_UNAVAILABLE: msg(
    "Kez can't look for Minecraft worlds on this network. Check your network connection, then press Launch again.",
  ),
  UNSUPPORTED_MC_VERSION: msg(
    "This world's Minecraft version is not supported yet. Kez works with most Minecraft Java versions from {oldest} to {newest}. Open the Kez profile in the Minecraft Launcher (it runs {recommended}, with companion skins), open or create a world there, open it to LAN, and press Launch again. No Kez profile yet? Set it up from the Minecraft screen in Kez.",
  ),
  MODDED_HOST_REJECTED: msg(
    'This world requires its mods on every player, and Kez joins without them. Map mods count too. Open a world from the Kez profile in the Minecraft Launcher instead.',
  ),
  FORGE_HOST_BLOCKED: msg(
    "Kez can't join Forge or NeoForge worlds. Open a world from the Kez profile in the Minecraft Launcher instead.",
  ),
  ONLINE_MODE_REJECTED: msg(
    "This world checks Minecraft accounts (online mode), and Kez joins without one, so the world turns it away. If it is a server you run, set online-mode=false in server.properties and restart it. If a mod opened the world to LAN, turn off its online mode option, or use Minecraft's own Open to LAN instead.",
  ),

  // Pictures
  PORTRAIT_TOO_LARGE_DIM: msg('Picture is too big (max 1024×1024).'),
  PORTRAIT_TOO_LARGE: msg('File too large (max 500KB after resize).'),
  PORTRAIT_TOO_SHORT: msg('File looks empty.'),
  PORTRAIT_BAD_MAGIC: msg('Only PNG, JPEG, or WebP images are accepted.'),

  // Minecraft setup and skins
  FABRIC_INSTALL_FAILED: msg(
    "Couldn't install the Fabric loader. Close Minecraft and its launcher, then try the setup again.",
  ),
  MOD_DOWNLOAD_FAILED: msg(
    "Couldn't download the skin mod. Check your connection, then try the setup again.",
  ),
  MC_INSTALL_NOT_FOUND: msg(
    "We can't find this Minecraft install anymore. Start the setup again to look for it.",
  ),
  WIZARD_PERMISSION_DENIED: msg(
    "Kez wasn't allowed to change the Minecraft folder. Close Minecraft and its launcher, then try the setup again.",
  ),
  MOJANG_LOOKUP_FAILED: msg(
    "Couldn't look up that username on Mojang. Check the spelling and your connection.",
  ),
  SKIN_FILE_INVALID: msg(
    "That doesn't look like a Minecraft skin PNG. Skins must be 64×64 pixels.",
  ),
  SKIN_SERVER_PORT_TAKEN: msg(
    "Kez couldn't open a local port for companion skins. Restart Kez to bring the skins back.",
  ),

  // Any other game
  GAME_WORLD_NOT_OPEN: msg(
    "We can't see a game world to join. Open your world in the game, then press Launch again.",
  ),
  GAME_NOT_INSTALLED: msg(
    "We couldn't find this game on your computer. Install it, then press Launch again.",
  ),
  GAME_INSTALL_FAILED: msg(
    "Couldn't finish setting up the companion mod for this game. Make sure the game is closed, then try the setup again.",
  ),
  GAME_NOT_ANSWERING: msg(
    "The game is open but isn't answering. Make sure the Kez mod is enabled in the game, then press Launch again.",
  ),
  GAME_VERSION_UNSUPPORTED: msg(
    "This game version isn't supported yet. Update the game to a supported version and press Launch again.",
  ),
  GAME_PACK_DOWNLOAD_FAILED: msg(
    "Couldn't download the support files this game needs (about 50 MB for Minecraft). Check your connection and press Launch again. A retry usually works.",
  ),

  // Don't Starve Together
  DST_SPAWN_FAILED: msg(
    "Kez's helper answered, but no survivor appeared in your world. Make sure you are the host, then press Launch again.",
  ),
  DST_PORT_IN_USE: msg(
    "Kez couldn't open its local port for Don't Starve Together. Change the discovery port in Settings, or close whatever is using it, and try again.",
  ),
  DST_BODY_DIED: msg(
    "Your companion's survivor died in the Constant. Press Launch to summon them again.",
  ),
  DST_DIED_TOO_OFTEN: msg(
    "Your companion died again after coming back 3 times this session, so Kez stopped bringing them back. Press Launch to summon them again when you're ready.",
  ),
  DST_DANGEROUS_SPOT: msg(
    'Your companion died right after coming back, twice in a row, so Kez stopped bringing them back. Move somewhere safer (near a fire at night), then press Launch.',
  ),
  DST_ONE_COMPANION: msg(
    "Don't Starve Together fits one companion at a time. Disconnect the companion already in your world, then press Launch.",
  ),

  // Stardew Valley
  STARDEW_FARMHAND_NO_MOD: msg(
    "Someone in your farm doesn't have the Kez companion mod, so your companion can't appear for them. Ask them to install it, or play without your companion for now.",
  ),
  STARDEW_NOT_HOST: msg(
    'This farm belongs to a friend, and companions can only join one of your own. Load your farm, then press Launch again.',
  ),
  SMAPI_INSTALL_FAILED: msg(
    "Couldn't install SMAPI, the mod loader Stardew Valley needs. Make sure the game is closed and try the setup again, or install SMAPI from smapi.io and then re-run the setup.",
  ),
  SMAPI_NETWORK_FAILED: msg(
    "Couldn't download SMAPI, the mod loader Stardew Valley needs. Check your internet connection, then try the setup again.",
  ),
  SMAPI_PERMISSION_DENIED: msg(
    "SMAPI wasn't allowed to change the Stardew Valley folder. Close the game and Steam, then try the setup again. If it keeps failing, install SMAPI from smapi.io and re-run the setup.",
  ),
  SMAPI_GAME_RUNNING: msg(
    "Stardew Valley is running, so SMAPI can't be installed. Close the game, then try the setup again.",
  ),
  SMAPI_ANTIVIRUS_SUSPECTED: msg(
    'SMAPI was installed, but your antivirus most likely removed it. Allow StardewModdingAPI.exe in your antivirus, then run the setup again. In Windows Security: Virus & threat protection, Protection history, pick the item, then Allow on device.',
  ),

  // Models on this computer
  OLLAMA_NOT_RUNNING,
  OLLAMA_UNREACHABLE: OLLAMA_NOT_RUNNING,
  OLLAMA_MODEL_MISSING: msg(
    "Ollama doesn't have the model picked in Playtime. Download it in Ollama, or pick another model.",
  ),
  OLLAMA_MODEL_NO_TOOLS: msg(
    "The Ollama model picked in Playtime can't use tools, which companions need to play games. Pick one that can, like qwen3.",
  ),

  // The user's ChatGPT plan
  CHATGPT_USAGE_LIMIT: msg(
    "You've reached your ChatGPT plan's usage limit. Pick another AI option in Playtime, or wait until the limit resets.",
  ),
  CHATGPT_NOT_ELIGIBLE: msg(
    "This ChatGPT account can't use its plan in Kez. Plan use needs ChatGPT Plus or Pro. Pick another account or AI option in Playtime.",
  ),
  CHATGPT_FORBIDDEN: msg(
    "ChatGPT plan use isn't available here right now. It may be limited in your region or by your plan. Pick another AI option in Playtime.",
  ),
  CHATGPT_AUTH: CHATGPT_SIGN_IN,
  CHATGPT_AUTH_REJECTED: CHATGPT_SIGN_IN,
  CHATGPT_REQUEST_REJECTED: msg(
    "ChatGPT didn't accept Kez's last request, so ChatGPT requests are paused. Press Try again in Playtime, or pick another AI option there.",
  ),
  CHATGPT_UNSUPPORTED: msg(
    "Your ChatGPT plan doesn't support part of what this needs. Pick another AI option in Playtime.",
  ),
  CHATGPT_SIGNED_OUT: msg(
    'Your ChatGPT sign-in ended. Continue with ChatGPT in Playtime to sign in again.',
  ),
  CHATGPT_PLAN_DISABLED: msg(
    'ChatGPT plan use was not turned on when you signed in. Turn it on in Playtime.',
  ),
  CHATGPT_RATE_LIMITED: BUSY,
  CHATGPT_UNAVAILABLE: BUSY,
  CHATGPT_HTTP_ERROR: REFUSED,
  CHATGPT_STREAM_INTERRUPTED: REFUSED,
} as const satisfies Record<string, Message>;

export const hasErrorCopy = (cls: string): cls is keyof typeof ERROR_COPY =>
  Object.hasOwn(ERROR_COPY, cls);

/** Returns the text for an error code. `message` provides names for the text. */
export function errorCopyText(cls: string, translate: Translate, message = ''): string {
  if (cls === 'PROVIDER_REGION_UNSUPPORTED') {
    const provider = providerFromRegionMessage(message);
    const unnamed = provider === null || provider === PROVIDER_REGION_FALLBACK_NAME;
    return translate(PROVIDER_REGION_COPY, {
      provider: unnamed ? translate(PROVIDER_REGION_FALLBACK_NAME) : provider,
    });
  }
  return translate(ERROR_COPY[hasErrorCopy(cls) ? cls : 'BOT_CRASH'], MC_RANGE_VARS);
}

/** The tooltip of a mod whose description couldn't be read. */
export const WARN_COPY = {
  MOD_SCAN_PARSE_FAIL: msg(
    "Couldn't read mod metadata, so this mod will be skipped. If it's actually compatible, copy it into <install>/kez/<version>/mods/ manually.",
  ),
};
