import Foundation

// Writes the sound that the Mac plays to the standard output until the input closes: 32-bit floats,
// alternating left and right, at 48000 Hz. `--exclude` leaves out programs by bundle id. Events are
// written to the error output, one JSON object a line.

func reportEvent(_ event: [String: String]) {
  guard var line = try? JSONEncoder().encode(event) else { return }
  line.append(0x0a)
  try? FileHandle.standardError.write(contentsOf: line)
}

func fail(_ message: String) -> Never {
  reportEvent(["event": "error", "message": message])
  exit(1)
}

func excludedBundles() -> Set<String> {
  var bundles = Set<String>()
  var arguments = CommandLine.arguments.dropFirst().makeIterator()
  while let argument = arguments.next() {
    if argument == "--exclude", let bundle = arguments.next() { bundles.insert(bundle) }
  }
  return bundles
}

// If the reader has gone, let writing fail instead of ending the process.
signal(SIGPIPE, SIG_IGN)

let parent = Thread {
  while !FileHandle.standardInput.availableData.isEmpty {}
  exit(0)
}
parent.start()

Task {
  guard #available(macOS 13.0, *) else {
    fail("macOS 13 or newer is required for system audio capture")
  }
  await Tap.open(excluding: excludedBundles())
}
RunLoop.main.run()
