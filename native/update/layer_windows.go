package main

import (
	"image"
	"syscall"
	"unsafe"
)

type point struct{ x, y int32 }

// A window that shows a transparent picture above all others, and never takes the focus.
type layer uintptr

var (
	gdi32        = syscall.NewLazyDLL("gdi32.dll")
	createWindow = user32.NewProc("CreateWindowExW")
	updateLayer  = user32.NewProc("UpdateLayeredWindow")
	showWindow   = user32.NewProc("ShowWindow")
	peekMessage  = user32.NewProc("PeekMessageW")
	dispatch     = user32.NewProc("DispatchMessageW")
	screenSize   = user32.NewProc("GetSystemMetrics")
	getDC        = user32.NewProc("GetDC")
	releaseDC    = user32.NewProc("ReleaseDC")
	setDpiAware  = user32.NewProc("SetProcessDPIAware")
	enumWindows  = user32.NewProc("EnumWindows")
	windowOwner  = user32.NewProc("GetWindowThreadProcessId")
	isVisible    = user32.NewProc("IsWindowVisible")
	createDC     = gdi32.NewProc("CreateCompatibleDC")
	deleteDC     = gdi32.NewProc("DeleteDC")
	createDIB    = gdi32.NewProc("CreateDIBSection")
	selectObject = gdi32.NewProc("SelectObject")
	deleteObject = gdi32.NewProc("DeleteObject")
)

func openLayer() layer {
	const layered, topmost, offTaskbar, inactive, popup = 0x80000, 0x8, 0x80, 0x8000000, 0x80000000
	setDpiAware.Call()
	window, _, err := createWindow.Call(layered|topmost|offTaskbar|inactive, uintptr(unsafe.Pointer(wide("Static"))), 0, popup, 0, 0, 1, 1, 0, 0, 0, 0)
	if window == 0 {
		logf("no update screen: %v", err)
	}
	return layer(window)
}

func middleFor(picture image.Rectangle) *point {
	const width, height = 0, 1
	w, _, _ := screenSize.Call(width)
	h, _, _ := screenSize.Call(height)
	return &point{(int32(w) - int32(picture.Dx())) / 2, (int32(h) - int32(picture.Dy())) / 2}
}

func (w layer) show() {
	const withoutFocus = 4
	showWindow.Call(uintptr(w), withoutFocus)
}

func (w layer) paint(at point, picture *image.RGBA) error {
	size := point{int32(picture.Rect.Dx()), int32(picture.Rect.Dy())}
	header := struct {
		size          uint32
		width, height int32
		planes, bits  uint16
		rest          [6]uint32
	}{40, size.x, -size.y, 1, 32, [6]uint32{}}
	screen, _, _ := getDC.Call(0)
	defer releaseDC.Call(0, screen)
	memory, _, _ := createDC.Call(screen)
	defer deleteDC.Call(memory)
	var bits unsafe.Pointer
	bitmap, _, err := createDIB.Call(memory, uintptr(unsafe.Pointer(&header)), 0, uintptr(unsafe.Pointer(&bits)), 0, 0)
	if bitmap == 0 {
		return err
	}
	defer deleteObject.Call(bitmap)
	before, _, _ := selectObject.Call(memory, bitmap)
	defer selectObject.Call(memory, before)
	blue := unsafe.Slice((*byte)(bits), len(picture.Pix))
	for i := 0; i < len(blue); i += 4 {
		blue[i], blue[i+1], blue[i+2], blue[i+3] = picture.Pix[i+2], picture.Pix[i+1], picture.Pix[i], picture.Pix[i+3]
	}
	var from point
	const withAlpha = 2
	blend := [4]byte{0, 0, 255, 1}
	done, _, err := updateLayer.Call(uintptr(w), screen, uintptr(unsafe.Pointer(&at)), uintptr(unsafe.Pointer(&size)), memory, uintptr(unsafe.Pointer(&from)), 0, uintptr(unsafe.Pointer(&blend)), withAlpha)
	if done == 0 {
		return err
	}
	return nil
}

func answerMessages() {
	var message [48]byte
	at := uintptr(unsafe.Pointer(&message))
	for {
		const remove = 1
		if any, _, _ := peekMessage.Call(at, 0, 0, 0, remove); any == 0 {
			return
		}
		dispatch.Call(at)
	}
}

func hasWindow(pid int) bool {
	found := false
	enumWindows.Call(syscall.NewCallback(func(window, _ uintptr) uintptr {
		var owner uint32
		windowOwner.Call(window, uintptr(unsafe.Pointer(&owner)))
		if visible, _, _ := isVisible.Call(window); visible != 0 && int(owner) == pid {
			found = true
		}
		return 1
	}), 0)
	return found
}
