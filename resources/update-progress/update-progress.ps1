# The window that Windows shows while Kez is updated. It runs on its own, and talks to Kez through
# files beside it: it writes "pid", "loaded", and "ready" or "failed", and closes when "cancel"
# exists.
param([string]$ConfigPath)

$ErrorActionPreference = 'Stop'
$folder = $PSScriptRoot

# How long the new version may take to open, and how long a failure is shown.
$openWaitSec = 60
$failedShownSec = 12

$themes = @{
  midnight = @{ ground = '#212835'; line = '#2E3643'; text = '#F1EEE9'; muted = '#A2A8B3'; accent = '#EEB47D' }
  ice      = @{ ground = '#FFFFFF'; line = '#D7DFE5'; text = '#1C2735'; muted = '#576574'; accent = '#246EB7' }
  acorn    = @{ ground = '#FFFDF9'; line = '#DED2C3'; text = '#38271E'; muted = '#715B4E'; accent = '#A55535' }
  mint     = @{ ground = '#FFFFFF'; line = '#CEE0D7'; text = '#172E29'; muted = '#4C635D'; accent = '#157459' }
}

function Write-Mark([string]$name, [string]$text) {
  [IO.File]::WriteAllText((Join-Path $folder $name), $text)
}

function Get-Brush([string]$colour) {
  (New-Object Windows.Media.BrushConverter).ConvertFromString($colour)
}

# Returns one of the fonts beside this script, with the system's font for missing letters.
function Get-Font([string]$name) {
  $base = [Uri]((Join-Path $folder 'fonts') + '\')
  $family = [Windows.Media.Fonts]::GetFontFamilies($base) | Where-Object { $_.Source -like "*$name*" } | Select-Object -First 1
  if (-not $family) { return New-Object Windows.Media.FontFamily $config.fallbackFonts }
  $own = './#' + ($family.Source -split '#')[-1]
  New-Object Windows.Media.FontFamily -ArgumentList $base, "$own, $($config.fallbackFonts)"
}

function Get-Picture([string]$name) {
  New-Object Windows.Media.Imaging.BitmapImage ([Uri](Join-Path $folder $name))
}

# Returns the finished share, between the two seconds that the plan gives for it.
function Get-Share([double]$seconds) {
  $curve = $config.plan.curve
  $at = [Math]::Min([Math]::Floor($seconds), $curve.Count - 1)
  $next = [Math]::Min($at + 1, $curve.Count - 1)
  $share = $curve[$at][1] + ($curve[$next][1] - $curve[$at][1]) * ($seconds - [Math]::Floor($seconds))
  $fill = $config.plan.openingFillSec
  if ($seconds -lt $fill) { return $share * $seconds / $fill }
  $share
}

function Get-Status([double]$seconds) {
  $config.plan.status | Where-Object { $_[0] -le $seconds } | ForEach-Object { $_[1] } | Select-Object -Last 1
}

function Test-Installer {
  [bool](Get-Process -Name $config.installerName -ErrorAction SilentlyContinue)
}

# Returns whether a Kez that started after this window has opened its own, or runs without one.
function Test-Reopened {
  $settled = (Get-Date).AddSeconds(-10)
  $new = Get-Process -Name $config.appName -ErrorAction SilentlyContinue | Where-Object { $_.StartTime -gt $began }
  [bool]($new | Where-Object { $_.MainWindowHandle -ne 0 -or $_.StartTime -lt $settled })
}

function Enter-Phase([string]$name) {
  $script:phase = $name
  $script:phaseBegan = $watch.Elapsed.TotalSeconds
}

# Checks twice a second which processes run.
function Update-Phase([double]$seconds) {
  $lasted = $seconds - $phaseBegan
  switch ($phase) {
    'waiting' {
      if (Test-Installer) { Enter-Phase 'installing' }
      elseif ($lasted -ge $config.installerWaitSec) { Enter-Phase 'opening' }
    }
    'installing' { if (-not (Test-Installer)) { Enter-Phase 'opening' } }
    'opening' {
      if (Test-Reopened) { $window.Close() }
      elseif ($lasted -ge $openWaitSec) { Enter-Phase 'failed' }
    }
    'failed' { if ($lasted -ge $failedShownSec -or (Test-Reopened)) { $window.Close() } }
  }
}

function Update-Window {
  if (Test-Path (Join-Path $folder 'cancel')) { $window.Close(); return }
  $seconds = $watch.Elapsed.TotalSeconds
  $script:ticks++
  if ($ticks % 5 -eq 0) { Update-Phase $seconds }
  switch ($phase) {
    'opening' { $bar.Value = 1; $status.Text = $config.copy.opening }
    'failed' { $bar.Value = 1; $status.Text = $config.copy.failed; $subtitle.Text = '' }
    default { $bar.Value = Get-Share $seconds; $status.Text = Get-Status $seconds }
  }
}

try {
  Write-Mark 'pid' "$PID"
  Add-Type -AssemblyName PresentationFramework
  Write-Mark 'loaded' ''
  $config = [IO.File]::ReadAllText($ConfigPath) | ConvertFrom-Json
  $theme = $themes[$config.theme]

  [xml]$xaml = @'
<Window xmlns="http://schemas.microsoft.com/winfx/2006/xaml/presentation"
        xmlns:x="http://schemas.microsoft.com/winfx/2006/xaml"
        Title="Kez" Width="460" SizeToContent="Height" WindowStartupLocation="CenterScreen"
        WindowStyle="None" ResizeMode="NoResize" AllowsTransparency="True" Background="Transparent">
  <Border x:Name="Card" CornerRadius="18" BorderThickness="1" Padding="28,24,28,26">
    <StackPanel>
      <DockPanel LastChildFill="False">
        <Rectangle x:Name="Logo" DockPanel.Dock="Left" Width="52" Height="24"/>
        <TextBlock x:Name="Version" DockPanel.Dock="Right" FontSize="14" VerticalAlignment="Center"/>
      </DockPanel>
      <TextBlock x:Name="Heading" FontSize="26" FontWeight="SemiBold" Margin="0,18,0,0"/>
      <TextBlock x:Name="Subtitle" FontSize="16" FontWeight="Medium" TextWrapping="Wrap" Margin="0,4,0,0"/>
      <ProgressBar x:Name="Bar" Maximum="1" Height="6" BorderThickness="0" Margin="0,20,0,10"/>
      <TextBlock x:Name="Status" FontSize="15" FontWeight="SemiBold" TextWrapping="Wrap"/>
    </StackPanel>
  </Border>
</Window>
'@
  $window = [Windows.Markup.XamlReader]::Load((New-Object Xml.XmlNodeReader $xaml))
  $card = $window.FindName('Card')
  $logo = $window.FindName('Logo')
  $version = $window.FindName('Version')
  $heading = $window.FindName('Heading')
  $subtitle = $window.FindName('Subtitle')
  $bar = $window.FindName('Bar')
  $status = $window.FindName('Status')

  $window.Icon = Get-Picture 'icon-64.png'
  $card.Background = Get-Brush $theme.ground
  $card.BorderBrush = Get-Brush $theme.line
  $logo.Fill = Get-Brush $theme.accent
  $logo.OpacityMask = New-Object Windows.Media.ImageBrush (Get-Picture 'kez-text.png')
  $bar.Foreground = Get-Brush $theme.accent
  $bar.Background = Get-Brush $theme.line
  $window.FontFamily = Get-Font 'Rajdhani'
  $heading.FontFamily = Get-Font 'Oswald'
  foreach ($words in $heading, $status) { $words.Foreground = Get-Brush $theme.text }
  foreach ($words in $version, $subtitle) { $words.Foreground = Get-Brush $theme.muted }
  $heading.Text = $config.copy.title
  $subtitle.Text = $config.copy.subtitle
  $version.Text = $config.version

  $began = Get-Date
  $watch = [Diagnostics.Stopwatch]::StartNew()
  $ticks = 0
  Enter-Phase 'waiting'
  Update-Window

  $timer = New-Object Windows.Threading.DispatcherTimer
  $timer.Interval = [TimeSpan]::FromMilliseconds(100)
  # Ignore errors: a process may end during the check, and the next check notices.
  $timer.Add_Tick({ try { Update-Window } catch { } })
  $window.Add_ContentRendered({ Write-Mark 'ready' ''; $timer.Start() })
  $window.Add_MouseLeftButtonDown({ $window.DragMove() })
  [void]$window.ShowDialog()
} catch {
  Write-Mark 'failed' "$_"
  exit 1
}
