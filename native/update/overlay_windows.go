package main

import (
	"image"
	"image/draw"
	"image/png"
	"os"
	"path/filepath"
	"runtime"
	"strconv"
	"strings"
	"sync/atomic"
	"time"
)

const (
	frameTime     = 30 * time.Millisecond
	errorTime     = 1500 * time.Millisecond
	waitForWindow = 15 * time.Second
)

// The remaining seconds for which there are pictures.
var etas = []int{10, 20, 30, 45, 60, 120}

// The update screen: a picture at the place of the program's own one, while the program is closed.
type overlay struct {
	folder string
	frames map[string]string
	// In the middle of the screen, unless the program names a place.
	at     *point
	slow   time.Duration
	began  time.Time
	wanted atomic.Value
	done   chan struct{}
	ended  chan struct{}
}

func showOverlay(folder string) *overlay {
	s := &overlay{folder: folder, frames: map[string]string{}, began: time.Now(), done: make(chan struct{}), ended: make(chan struct{})}
	s.wanted.Store("updating")
	if folder == "" || !s.read() {
		close(s.ended)
		return s
	}
	go s.run()
	return s
}

func (s *overlay) read() bool {
	text, err := os.ReadFile(filepath.Join(s.folder, "overlay.txt"))
	if err != nil {
		logf("no update screen: %v", err)
		return false
	}
	var x, y int32
	isPlaced := false
	for _, line := range strings.Split(string(text), "\n") {
		name, value, _ := strings.Cut(strings.TrimSpace(line), "=")
		number, _ := strconv.Atoi(value)
		switch {
		case name == "x":
			x, isPlaced = int32(number), true
		case name == "y":
			y = int32(number)
		case name == "slowAfterMs":
			s.slow = time.Duration(number) * time.Millisecond
		case strings.HasPrefix(name, "frame."):
			s.frames[name[len("frame."):]] = filepath.Base(value)
		}
	}
	if isPlaced {
		s.at = &point{x, y}
	}
	return true
}

func (s *overlay) run() {
	runtime.LockOSThread()
	defer close(s.ended)
	window := openLayer()
	if window == 0 {
		return
	}
	shown := ""
	for {
		if wanted := s.wanted.Load().(string); wanted != shown {
			if err := s.paint(window, wanted); err != nil {
				logf("no picture %s: %v", wanted, err)
			} else if shown == "" {
				window.show()
				os.WriteFile(filepath.Join(s.folder, "shown"), nil, 0o644)
			}
			shown = wanted
		}
		answerMessages()
		select {
		case <-s.done:
			return
		case <-time.After(frameTime):
		}
	}
}

func (s *overlay) paint(window layer, name string) error {
	file, err := os.Open(filepath.Join(s.folder, s.frames[name]))
	if err != nil {
		return err
	}
	defer file.Close()
	picture, err := png.Decode(file)
	if err != nil {
		return err
	}
	pixels := image.NewRGBA(picture.Bounds())
	draw.Draw(pixels, pixels.Rect, picture, pixels.Rect.Min, draw.Src)
	if s.at == nil {
		s.at = middleFor(pixels.Rect)
	}
	return window.paint(*s.at, pixels)
}

// If unpacking takes long, shows the remaining time.
func (s *overlay) progress(done, total uint64) {
	spent := time.Since(s.began)
	if s.slow == 0 || spent < s.slow || done == 0 {
		return
	}
	left := int(spent.Seconds() * float64(total-done) / float64(done))
	for _, eta := range etas {
		if left <= eta {
			s.want("eta-" + strconv.Itoa(eta))
			return
		}
	}
	s.want("eta-long")
}

func (s *overlay) want(name string) {
	if s.frames[name] != "" {
		s.wanted.Store(name)
	}
}

func (s *overlay) showError() {
	if s.frames["error"] != "" {
		s.want("error")
		time.Sleep(errorTime)
	}
}

// Keeps the picture until the program shows a window.
func (s *overlay) waitForWindowOf(pid int) {
	for end := time.Now().Add(waitForWindow); len(s.frames) > 0 && time.Now().Before(end); time.Sleep(frameTime) {
		if hasWindow(pid) {
			return
		}
	}
}

func (s *overlay) close() {
	close(s.done)
	<-s.ended
}
