package main

import (
	"fmt"
	"os"
	"path/filepath"
	"strings"
)

// The file that tells what is being moved: "out" while the old version leaves `current`, and
// "in 1.5.0" while the new one comes. Whoever finds it puts the old one back, or finishes.
const swapNote = "swap"

// Puts a staged version in the place of the program. The folder itself stays where it is: a window
// of the Explorer, or whatever Kez started from it, may hold it.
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
	// What is left of it once the first file has moved is not whole.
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

// Ends a swap, also one that was cut short: `current` is whole then.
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

// The new version brings its own tool, which is the starter as well.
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
			// It waits for this very update. All shortcuts lead to it, so it is never away: the next one renews it.
			logf("%s not renewed: %v", name, err)
			os.Remove(place + ".new")
			continue
		}
		// Windows lets a running program be renamed, not replaced.
		os.Remove(place + ".old")
		os.Rename(place, place+".old")
		if err := os.Rename(place+".new", place); err != nil {
			logf("%s not renewed: %v", name, err)
		}
	}
}

// Removes what the swap has left over, and every package: none is newer than what runs now.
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
