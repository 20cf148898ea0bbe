import Foundation

// Writes what the Mac plays to its output, until its input closes: floats of 32 bits, left and right
// in turn, 48000 of each a second. Bundles named with `--exclude` aren't heard. What happens is told
// on the error output, in a line of JSON.

func tell(_ event: [String: String]) {
  guard var line = try? JSONEncoder().encode(event) else { return }
  line.append(0x0a)
  try? FileHandle.standardError.write(contentsOf: line)
}

func fail(_ message: String) -> Never {
  tell(["event": "error", "message": message])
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

// Whoever reads may be gone; writing then fails, and says so.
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
