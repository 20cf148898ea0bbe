import CoreGraphics

// The messages of the input helper, as in `src/main/computerUse/helper/protocol.ts`.

struct Box: Codable {
  var x: Double
  var y: Double
  var w: Double
  var h: Double

  init(_ rect: CGRect) {
    (x, y, w, h) = (rect.minX, rect.minY, rect.width, rect.height)
  }

  var rect: CGRect { CGRect(x: x, y: y, width: w, height: h) }
}

struct Request: Decodable {
  var id: Int
  var displayId: CGDirectDisplayID?
  var rect: Box?
  var width: Int?
  var height: Int?
  var windowIds: [CGWindowID]?
  var excludePids: [pid_t]?
  var cursor: Bool?
  var quality: Double?
  var thumb: Bool?
  var ocr: Bool?
  var ocrAccurate: Bool?
}

struct ReadText: Encodable {
  var text: String
  var confidence: Float
  var x: Double
  var y: Double
  var w: Double
  var h: Double
}

struct Timing: Encodable {
  var contentMs = 0
  var captureMs = 0
  var encodeMs = 0
  var ocrMs: Int?
}

struct Reply: Encodable {
  var id: Int
  var ok = true
  var data: String
  var mime = "image/jpeg"
  var width: Int
  var height: Int
  var rect: Box
  var displayId: CGDirectDisplayID
  var timing: Timing
  var thumb: String?
  var ocr: [ReadText]?
}

struct Refusal: Encodable {
  var id: Int
  var ok = false
  var error: String
}

struct Failure: Error {
  var reason: String
}
