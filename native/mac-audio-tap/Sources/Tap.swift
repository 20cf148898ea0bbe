import CoreMedia
import Foundation
import ScreenCaptureKit

/// Captures all sound that a Mac plays, except that of excluded programs.
@available(macOS 13.0, *)
final class Tap: NSObject, SCStreamOutput, SCStreamDelegate {
  /// Kept here, because the system doesn't keep a reference.
  private static var running: (tap: Tap, stream: SCStream)?

  private let queue = DispatchQueue(label: "audio")
  private var isReady = false

  static func open(excluding bundles: Set<String>) async {
    let content: SCShareableContent
    do {
      content = try await SCShareableContent.excludingDesktopWindows(
        false,
        onScreenWindowsOnly: false
      )
    } catch {
      let reason = error.localizedDescription
      fail("shareable content unavailable (screen recording permission?): \(reason)")
    }
    // Any display gives the sound of all.
    guard let display = content.displays.first else { fail("no display found") }
    let filter = SCContentFilter(
      display: display,
      excludingApplications: content.applications.filter { bundles.contains($0.bundleIdentifier) },
      exceptingWindows: []
    )
    let tap = Tap()
    let stream = SCStream(filter: filter, configuration: soundAlone(), delegate: tap)
    running = (tap, stream)
    do {
      try stream.addStreamOutput(tap, type: .audio, sampleHandlerQueue: tap.queue)
      try await stream.startCapture()
    } catch {
      fail("could not start audio capture: \(error.localizedDescription)")
    }
  }

  /// A stream always has a picture, so make it as small and rare as possible.
  private static func soundAlone() -> SCStreamConfiguration {
    let settings = SCStreamConfiguration()
    settings.capturesAudio = true
    settings.sampleRate = 48_000
    settings.channelCount = 2
    settings.excludesCurrentProcessAudio = true
    settings.width = 2
    settings.height = 2
    settings.minimumFrameInterval = CMTime(value: 1, timescale: 1)
    return settings
  }

  func stream(_ stream: SCStream, didOutputSampleBuffer buffer: CMSampleBuffer, of type: SCStreamOutputType) {
    guard type == .audio, buffer.isValid, let samples = stereo(buffer) else { return }
    if !isReady {
      isReady = true
      reportEvent(["event": "ready"])
    }
    do {
      try FileHandle.standardOutput.write(contentsOf: samples.withUnsafeBytes { Data($0) })
    } catch {
      exit(0)
    }
  }

  func stream(_ stream: SCStream, didStopWithError error: Error) {
    fail("stream stopped: \(error.localizedDescription)")
  }
}
