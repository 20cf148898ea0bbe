import Foundation

/// Answers one request, with an error if it fails.
func answer(_ request: Request) async {
  do {
    guard #available(macOS 14.0, *) else {
      throw Failure(reason: "screenshot needs macOS 14")
    }
    Output.send(try await takePicture(request))
  } catch let failure as Failure {
    Output.send(Refusal(id: request.id, error: failure.reason))
  } catch {
    let reason = "screenshot failed: \(error.localizedDescription)"
    Output.send(Refusal(id: request.id, error: reason))
  }
}

enum Output {
  private static let queue = DispatchQueue(label: "output")

  /// Writes one line at a time, because requests run in parallel.
  static func send(_ message: some Encodable) {
    guard var line = try? JSONEncoder().encode(message) else { return }
    line.append(0x0a)
    queue.sync {
      // The program that asked has ended.
      do { try FileHandle.standardOutput.write(contentsOf: line) } catch { exit(0) }
    }
  }
}
