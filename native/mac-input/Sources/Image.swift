import CoreGraphics
import Foundation
import ImageIO
import UniformTypeIdentifiers
import Vision

func encodeJpeg(_ image: CGImage, quality: Double) throws -> Data {
  let data = NSMutableData()
  let type = UTType.jpeg.identifier as CFString
  guard let file = CGImageDestinationCreateWithData(data, type, 1, nil) else {
    throw Failure(reason: "jpeg encode failed")
  }
  let options = [kCGImageDestinationLossyCompressionQuality: quality] as CFDictionary
  CGImageDestinationAddImage(file, image, options)
  guard CGImageDestinationFinalize(file) else { throw Failure(reason: "jpeg encode failed") }
  return data as Data
}

/// Returns a tiny grey version of the picture, which shows whether anything has changed.
func thumbnail(of image: CGImage) -> String? {
  let (width, height) = (32, 18)
  var greys = [UInt8](repeating: 0, count: width * height)
  let isDrawn = greys.withUnsafeMutableBytes { bytes -> Bool in
    guard
      let canvas = CGContext(
        data: bytes.baseAddress,
        width: width,
        height: height,
        bitsPerComponent: 8,
        bytesPerRow: width,
        space: CGColorSpaceCreateDeviceGray(),
        bitmapInfo: CGImageAlphaInfo.none.rawValue
      )
    else { return false }
    canvas.interpolationQuality = .medium
    canvas.draw(image, in: CGRect(x: 0, y: 0, width: width, height: height))
    return true
  }
  return isDrawn ? greys.map { String(format: "%02x", $0) }.joined() : nil
}

/// Recognises the texts in a picture. `place` is the part of the screen that it shows.
func readTexts(in image: CGImage, at place: CGRect, accurately: Bool) -> [ReadText] {
  let request = VNRecognizeTextRequest()
  request.recognitionLevel = accurately ? .accurate : .fast
  request.usesLanguageCorrection = accurately
  do {
    try VNImageRequestHandler(cgImage: image).perform([request])
  } catch {
    return []
  }
  return (request.results ?? []).compactMap { found in
    guard let best = found.topCandidates(1).first else { return nil }
    // Vision measures in shares of the picture, from its bottom.
    let box = found.boundingBox
    return ReadText(
      text: best.string,
      confidence: best.confidence,
      x: place.minX + box.minX * place.width,
      y: place.minY + (1 - box.maxY) * place.height,
      w: box.width * place.width,
      h: box.height * place.height
    )
  }
}
