import Foundation
import ScreenCaptureKit

/// Takes a picture of part of a display, with only some windows, or without those of some programs.
@available(macOS 14.0, *)
func takePicture(_ request: Request) async throws -> Reply {
  var timing = Timing()
  let content = try await timed(&timing.contentMs) {
    try await SCShareableContent.excludingDesktopWindows(false, onScreenWindowsOnly: true)
  }
  let wanted = request.rect?.rect
  guard let display = findDisplay(in: content.displays, id: request.displayId, rect: wanted) else {
    throw Failure(reason: "no display")
  }
  let rect = (wanted ?? display.frame).intersection(display.frame)
  guard !rect.isNull, rect.width >= 1, rect.height >= 1 else {
    throw Failure(reason: "rect is off-screen")
  }

  let filter = filterFor(request, on: display, of: content)
  let settings = SCStreamConfiguration()
  settings.sourceRect = rect.offsetBy(dx: -display.frame.minX, dy: -display.frame.minY)
  settings.width = max(1, request.width ?? Int(rect.width))
  settings.height = max(1, request.height ?? Int(rect.height))
  settings.showsCursor = request.cursor ?? true
  settings.preservesAspectRatio = false
  settings.captureResolution = .best
  let image = try await timed(&timing.captureMs) {
    try await SCScreenshotManager.captureImage(contentFilter: filter, configuration: settings)
  }

  let jpeg = try await timed(&timing.encodeMs) {
    try encodeJpeg(image, quality: request.quality ?? 0.8)
  }
  var texts: [ReadText]?
  if request.ocr == true {
    var took = 0
    texts = await timed(&took) {
      readTexts(in: image, at: rect, accurately: request.ocrAccurate == true)
    }
    timing.ocrMs = took
  }
  return Reply(
    id: request.id,
    data: jpeg.base64EncodedString(),
    width: image.width,
    height: image.height,
    rect: Box(rect),
    displayId: display.displayID,
    timing: timing,
    thumb: request.thumb == true ? thumbnail(of: image) : nil,
    ocr: texts
  )
}

@available(macOS 14.0, *)
private func filterFor(
  _ request: Request, on display: SCDisplay, of content: SCShareableContent
) -> SCContentFilter {
  if let ids = request.windowIds {
    let shown = content.windows.filter { ids.contains($0.windowID) }
    return SCContentFilter(display: display, including: shown)
  }
  let excluded = request.excludePids ?? []
  return SCContentFilter(
    display: display,
    excludingApplications: content.applications.filter { excluded.contains($0.processID) },
    exceptingWindows: []
  )
}

/// Returns the display with this id, or the one at the middle of `rect`.
@available(macOS 14.0, *)
private func findDisplay(in displays: [SCDisplay], id: CGDirectDisplayID?, rect: CGRect?)
  -> SCDisplay?
{
  if let id, let named = displays.first(where: { $0.displayID == id }) { return named }
  if let rect {
    let middle = CGPoint(x: rect.midX, y: rect.midY)
    if let shown = displays.first(where: { $0.frame.contains(middle) }) { return shown }
  }
  return displays.first
}

/// Measures how many milliseconds the work takes.
private func timed<T>(_ ms: inout Int, _ work: () async throws -> T) async rethrows -> T {
  let start = Date()
  let result = try await work()
  ms = Int(Date().timeIntervalSince(start) * 1000)
  return result
}
