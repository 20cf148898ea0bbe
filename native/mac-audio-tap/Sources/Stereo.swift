import CoreAudio
import CoreMedia

/// Returns the samples of a sound buffer, alternating left and right, or nil if it can't be read.
func stereo(_ buffer: CMSampleBuffer) -> [Float]? {
  guard let format = buffer.formatDescription?.audioStreamBasicDescription,
    format.mFormatID == kAudioFormatLinearPCM,
    format.mFormatFlags & kAudioFormatFlagIsFloat != 0,
    format.mBitsPerChannel == 32,
    buffer.numSamples > 0
  else { return nil }
  let count = buffer.numSamples
  return try? buffer.withAudioBufferList { (buffers, _) -> [Float]? in
    let channels = buffers.map { UnsafeBufferPointer<Float>($0) }
    guard let first = channels.first else { return nil }
    // Channels either have a buffer each, or alternate in one.
    let isApart = format.mFormatFlags & kAudioFormatFlagIsNonInterleaved != 0
    let step = isApart ? 1 : max(1, Int(format.mChannelsPerFrame))
    let second = isApart && channels.count > 1 ? channels[1] : first
    let offset = !isApart && step > 1 ? 1 : 0
    guard first.count >= count * step, second.count >= count * step else { return nil }

    var samples = [Float]()
    samples.reserveCapacity(count * 2)
    for frame in 0..<count {
      samples.append(first[frame * step])
      samples.append(second[frame * step + offset])
    }
    return samples
  }
}
