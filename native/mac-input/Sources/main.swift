import CoreGraphics
import Foundation

// Takes pictures of the screen for the input helper, which does everything else: a request a line on
// the input, a reply a line on the output, until the input closes.

signal(SIGPIPE, SIG_IGN)
// Without it, capturing finds no connection to the window server.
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
