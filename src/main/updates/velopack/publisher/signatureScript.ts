/**
 * Prints the signature status and the signer of each program as a line of JSON. Checks the programs
 * in KEZ_SIG_FILES and in the package KEZ_SIG_PACKAGE.
 */
export const SIGNATURE_SCRIPT = String.raw`
$ErrorActionPreference = 'Stop'
[Console]::OutputEncoding = New-Object System.Text.UTF8Encoding $false
$temp = $null
try {
  $items = @()
  $files = @(([string]$env:KEZ_SIG_FILES).Split([char]10) | Where-Object { $_ })
  for ($i = 0; $i -lt $files.Count; $i++) {
    $items += @{ name = 'file' + $i; path = $files[$i] }
  }
  if ($env:KEZ_SIG_PACKAGE) {
    Add-Type -AssemblyName System.IO.Compression
    Add-Type -AssemblyName System.IO.Compression.FileSystem
    $folder = 'kez-sig-' + [Guid]::NewGuid().ToString('N')
    $temp = Join-Path ([IO.Path]::GetTempPath()) $folder
    [void][IO.Directory]::CreateDirectory($temp)
    $package = [IO.Compression.ZipFile]::OpenRead($env:KEZ_SIG_PACKAGE)
    try {
      foreach ($entry in $package.Entries) {
        if ($entry.FullName -notmatch '(^|/)(Kez|Squirrel)\.exe$') { continue }
        $path = Join-Path $temp ('' + $items.Count + '-' + $entry.Name)
        [IO.Compression.ZipFileExtensions]::ExtractToFile($entry, $path)
        $items += @{ name = $entry.Name; path = $path }
      }
    } finally {
      $package.Dispose()
    }
  }
  foreach ($item in $items) {
    $signature = Get-AuthenticodeSignature -LiteralPath $item.path
    $subject = ''
    if ($signature.SignerCertificate) { $subject = $signature.SignerCertificate.Subject }
    $row = @{ name = $item.name; status = [string]$signature.Status; subject = $subject }
    ConvertTo-Json -InputObject $row -Compress
  }
} catch {
  ConvertTo-Json -InputObject @{ error = [string]$_.Exception.Message } -Compress
} finally {
  if ($temp) { Remove-Item -LiteralPath $temp -Recurse -Force -ErrorAction SilentlyContinue }
}
exit 0
`;
