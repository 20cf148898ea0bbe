-- modinfo.lua says the same. Raise both with each change of behaviour: the app replaces only older helpers.
return "0.3.4"
