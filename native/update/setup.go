package main

import (
	"archive/zip"
	"errors"
	"fmt"
	"os"
	"os/exec"
	"path/filepath"
	"time"
)

const waitForHook = 30 * time.Second

// Asks a running Kez to quit, and waits until it has.
func (in install) quit() error {
	if !isRunning(in.current()) {
		return nil
	}
	logf("asking Kez to quit")
	ask := exec.Command(filepath.Join(in.current(), program), "--quit")
	ask.Dir = in.root
	if err := ask.Start(); err != nil {
		return fmt.Errorf("Kez is still running. Close it, and try again (%v)", err)
	}
	timer := time.AfterFunc(waitForProgram, func() { ask.Process.Kill() })
	defer timer.Stop()
	if err := ask.Wait(); err != nil {
		return errors.New("Kez is still running. Close it, and try again")
	}
	return nil
}

// Installs the package at the end of this program.
func (in install) setup(o options) error {
	if err := os.MkdirAll(in.staged, 0o755); err != nil {
		return err
	}
	release := lock(in.lockFile())
	if release == nil {
		return errors.New("Kez is being updated right now")
	}
	defer release()
	screen := showOverlay("")
	if !o.silent {
		screen = in.showPicture(o.pack)
	}
	defer screen.close()
	if err := in.settle(); err != nil {
		return err
	}
	version, _, err := in.stage(o.pack, "", nil)
	if err == nil {
		err = in.quit()
	}
	if err == nil {
		err = in.swap(version)
	}
	if err != nil {
		return err
	}
	addShortcut(filepath.Join(in.root, program))
	if o.silent {
		return nil
	}
	pid, err := in.start(nil, "VELOPACK_FIRSTRUN")
	if err == nil {
		release()
		screen.waitForWindowOf(pid)
	}
	return err
}

// Shows the package's picture in the middle of the screen during the installation.
func (in install) showPicture(pack string) *overlay {
	archive, err := zip.OpenReader(pack)
	if err != nil {
		return showOverlay("")
	}
	defer archive.Close()
	folder := in.file("setup")
	for _, file := range archive.File {
		if file.Name != "setup.png" {
			continue
		}
		os.RemoveAll(folder)
		err := unpack(file, filepath.Join(folder, file.Name))
		if err == nil {
			err = os.WriteFile(filepath.Join(folder, "overlay.txt"), []byte("frame.updating="+file.Name), 0o644)
		}
		if err == nil {
			return showOverlay(folder)
		}
		logf("no picture: %v", err)
	}
	return showOverlay("")
}

// Removes the program, but not the user's data.
func (in install) uninstall(self string) error {
	if err := in.quit(); err != nil {
		return err
	}
	// Kez removes its own entries in the system.
	hook := exec.Command(filepath.Join(in.current(), program), "--veloapp-uninstall", in.installed())
	if err := hook.Start(); err != nil {
		logf("Kez could not clean up: %v", err)
	} else {
		timer := time.AfterFunc(waitForHook, func() { hook.Process.Kill() })
		hook.Wait()
		timer.Stop()
	}
	endProgramsIn(in.current())
	removeShortcut()
	unregister()
	closeLog()
	moved := moveAway(self)
	if err := os.RemoveAll(in.root); err != nil {
		return err
	}
	return moved
}
