-- Keep in sync with modinfo.lua. Raise both with each change of behaviour: the app replaces only older versions.
return "0.4.6"
