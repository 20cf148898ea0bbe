package main

import (
	"fmt"
	"os"
	"path/filepath"
	"strings"
)

// The file that describes a swap: "out" while the old version leaves `current`, and "in 1.5.0"
// while the new one is moved in. After an interruption, `settle` uses it to restore the old version
// or to finish.
const swapNote = "swap"

// Replaces the program with a staged version. Keeps the folder itself, which Explorer or a program
// that Kez started may be using.
func (in install) swap(version string) error {
	endProgramsIn(in.current())
	if err := os.RemoveAll(in.previous()); err != nil {
		return err
	}
	if err := in.write(swapNote, "out"); err != nil {
		return err
	}
	err := moveAll(in.current(), in.previous())
	if err == nil {
		err = in.moveIn(version)
	}
	if err != nil {
		if undone := in.settle(); undone != nil {
			return fmt.Errorf("%v; the old version could not be put back: %v", err, undone)
		}
		return err
	}
	return in.settle()
}

func (in install) moveIn(version string) error {
	// Remove the mark first: once a file has moved, the staged version is incomplete.
	if err := os.Remove(in.isStaged(version)); err != nil {
		return err
	}
	if err := in.write(swapNote, "in "+version); err != nil {
		return err
	}
	err := moveAll(in.version(version), in.current())
	if err == nil {
		return nil
	}
	if undone := moveAll(in.current(), in.version(version)); undone != nil {
		return fmt.Errorf("%v; %v", err, undone)
	}
	if undone := in.write(swapNote, "out"); undone != nil {
		return fmt.Errorf("%v; %v", err, undone)
	}
	return err
}

// Finishes or undoes a swap, even an interrupted one, so that `current` is complete.
func (in install) settle() error {
	note, err := os.ReadFile(in.file(swapNote))
	if os.IsNotExist(err) {
		return nil
	}
	if err != nil {
		return err
	}
	from, isNew := in.previous(), false
	if version := strings.TrimPrefix(string(note), "in "); version != string(note) {
		from, isNew = in.version(version), true
	}
	if err = moveAll(from, in.current()); err != nil {
		return err
	}
	if isNew {
		in.renewTools()
		register(in)
	}
	if err = os.Remove(in.file(swapNote)); err != nil {
		return err
	}
	logf("swapped: %s is %s", in.current(), in.installed())
	if isNew {
		in.sweep()
	}
	return nil
}

func moveAll(from, to string) error {
	if err := os.MkdirAll(to, 0o755); err != nil {
		return err
	}
	entries, err := os.ReadDir(from)
	if err != nil && !os.IsNotExist(err) {
		return err
	}
	for _, entry := range entries {
		if err := rename(filepath.Join(from, entry.Name()), filepath.Join(to, entry.Name())); err != nil {
			return err
		}
	}
	return nil
}

// Replaces the update tool and the starter with those of the new version.
func (in install) renewTools() {
	for _, name := range []string{"Update.exe", program} {
		place := filepath.Join(in.root, name)
		if err := copyFile(filepath.Join(in.current(), "Squirrel.exe"), place+".new"); err != nil {
			logf("%s not renewed: %v", name, err)
			continue
		}
		err := os.Rename(place+".new", place)
		if err == nil {
			continue
		}
		if name == program {
			// The starter is waiting for this update. All shortcuts need it, so leave it for the next
			// update.
			logf("%s not renewed: %v", name, err)
			os.Remove(place + ".new")
			continue
		}
		// Windows allows renaming a running program, but not replacing it.
		os.Remove(place + ".old")
		os.Rename(place, place+".old")
		if err := os.Rename(place+".new", place); err != nil {
			logf("%s not renewed: %v", name, err)
		}
	}
}

// Removes what is left from the swap, and all packages, because none is newer than this version.
func (in install) sweep() {
	entries, err := os.ReadDir(in.staged)
	if err != nil {
		logf("nothing cleared: %v", err)
	}
	leftovers := []string{in.previous(), in.file("setup")}
	for _, entry := range entries {
		if strings.HasPrefix(entry.Name(), "v") {
			leftovers = append(leftovers, in.file(entry.Name()))
		}
	}
	packs, _ := filepath.Glob(filepath.Join(filepath.Dir(in.staged), "*.nupkg*"))
	for _, path := range append(leftovers, packs...) {
		if err := os.RemoveAll(path); err != nil {
			logf("not cleared: %v", err)
		}
	}
}
