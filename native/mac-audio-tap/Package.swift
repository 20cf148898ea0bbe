// swift-tools-version: 5.9
import PackageDescription

let package = Package(
  name: "kez-audio-tap",
  platforms: [.macOS(.v12)],
  targets: [.executableTarget(name: "kez-audio-tap", path: "Sources")]
)
