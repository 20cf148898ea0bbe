name = "Kez companion"
description = "Lets a Kez companion join your world as a survivor. Server-side only; joining friends need nothing. The mod does nothing unless the Kez app is running."
author = "Kez"
-- Keep in sync with scripts/kez/version.lua.
version = "0.4.6"
forumthread = ""

api_version = 10
dst_compatible = true
dont_starve_compatible = false
reign_of_giants_compatible = false
all_clients_require_mod = false
client_only_mod = false
server_filter_tags = { "kez" }
priority = -1

configuration_options = {
    {
        name = "announce",
        label = "Chat announcements",
        hover = "Also print what the companion says into the chat log, not only as a speech bubble.",
        options = { { description = "On", data = true }, { description = "Off", data = false } },
        default = true,
    },
}
