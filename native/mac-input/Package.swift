// swift-tools-version: 5.9
import PackageDescription

let package = Package(
  name: "kez-mac-input",
  platforms: [.macOS(.v12)],
  targets: [.executableTarget(name: "kez-mac-input", path: "Sources")]
)
