package main

import (
	"os"
	"path/filepath"
	"runtime"
	"syscall"
	"unsafe"
)

var (
	ole32          = syscall.NewLazyDLL("ole32.dll")
	initialize     = ole32.NewProc("CoInitializeEx")
	uninitialize   = ole32.NewProc("CoUninitialize")
	createInstance = ole32.NewProc("CoCreateInstance")

	shellLink   = syscall.GUID{Data1: 0x00021401, Data4: [8]byte{0xc0, 0, 0, 0, 0, 0, 0, 0x46}}
	asShellLink = syscall.GUID{Data1: 0x000214f9, Data4: [8]byte{0xc0, 0, 0, 0, 0, 0, 0, 0x46}}
	asStore     = syscall.GUID{Data1: 0x886d8eeb, Data2: 0x8cf2, Data3: 0x4446, Data4: [8]byte{0x8d, 0x02, 0xcd, 0xba, 0x1d, 0xbd, 0xcf, 0x99}}
	asFile      = syscall.GUID{Data1: 0x0000010b, Data4: [8]byte{0xc0, 0, 0, 0, 0, 0, 0, 0x46}}
)

// The id by which Windows matches a running Kez and its notifications with its shortcut.
const modelId = "com.kez.app"

var modelIdKey = struct {
	format syscall.GUID
	id     uint32
}{syscall.GUID{Data1: 0x9f4c2855, Data2: 0x9f79, Data3: 0x4b39, Data4: [8]byte{0xa8, 0xd0, 0xe1, 0xd4, 0x2d, 0xe1, 0xd5, 0xf3}}, 5}

// The positions of the functions that we call in the system's objects.
const (
	queryInterface      = 0
	releaseObject       = 2
	saveFile            = 6
	setValueInStore     = 6
	commitStore         = 7
	setWorkingDirectory = 9
	setPath             = 20
	inThisProcess       = 1
	apartment           = 2
)

type object struct{ functions *[32]uintptr }

//go:uintptrescapes
func (o *object) call(function int, args ...uintptr) error {
	result, _, _ := syscall.SyscallN(o.functions[function], append([]uintptr{uintptr(unsafe.Pointer(o))}, args...)...)
	if int32(result) < 0 {
		return syscall.Errno(result)
	}
	return nil
}

func shortcut() string {
	return filepath.Join(os.Getenv("APPDATA"), `Microsoft\Windows\Start Menu\Programs\Kez.lnk`)
}

func removeShortcut() { os.Remove(shortcut()) }

// Adds Kez to the start menu.
func addShortcut(target string) {
	if err := writeShortcut(target); err != nil {
		logf("not in the start menu: %v", err)
	}
}

func writeShortcut(target string) error {
	if err := os.MkdirAll(filepath.Dir(shortcut()), 0o755); err != nil {
		return err
	}
	runtime.LockOSThread()
	defer runtime.UnlockOSThread()
	initialize.Call(0, apartment)
	defer uninitialize.Call()
	var link, file *object
	result, _, _ := createInstance.Call(uintptr(unsafe.Pointer(&shellLink)), 0, inThisProcess, uintptr(unsafe.Pointer(&asShellLink)), uintptr(unsafe.Pointer(&link)))
	if link == nil {
		return syscall.Errno(result)
	}
	defer link.call(releaseObject)
	if err := link.call(setPath, uintptr(unsafe.Pointer(wide(target)))); err != nil {
		return err
	}
	if err := link.call(setWorkingDirectory, uintptr(unsafe.Pointer(wide(filepath.Dir(target))))); err != nil {
		return err
	}
	if err := identify(link); err != nil {
		return err
	}
	if err := link.call(queryInterface, uintptr(unsafe.Pointer(&asFile)), uintptr(unsafe.Pointer(&file))); err != nil {
		return err
	}
	defer file.call(releaseObject)
	return file.call(saveFile, uintptr(unsafe.Pointer(wide(shortcut()))), 1)
}

func identify(link *object) error {
	var store *object
	if err := link.call(queryInterface, uintptr(unsafe.Pointer(&asStore)), uintptr(unsafe.Pointer(&store))); err != nil {
		return err
	}
	defer store.call(releaseObject)
	const text = 31
	value := struct {
		kind uint64
		text *uint16
		rest uintptr
	}{text, wide(modelId), 0}
	if err := store.call(setValueInStore, uintptr(unsafe.Pointer(&modelIdKey)), uintptr(unsafe.Pointer(&value))); err != nil {
		return err
	}
	return store.call(commitStore)
}
