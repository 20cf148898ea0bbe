import CoreGraphics
import Foundation

// Takes pictures of the screen for the input helper. Reads a request a line from the input, and
// writes a reply a line, until the input closes.

signal(SIGPIPE, SIG_IGN)
// Connects to the window server, which capturing needs.
_ = CGMainDisplayID()

let reader = Thread {
  while let line = readLine() {
    guard let request = try? JSONDecoder().decode(Request.self, from: Data(line.utf8)) else {
      FileHandle.standardError.write(Data("kez-mac-input: bad request line\n".utf8))
      continue
    }
    Task { await answer(request) }
  }
  exit(0)
}
reader.start()
RunLoop.main.run()
